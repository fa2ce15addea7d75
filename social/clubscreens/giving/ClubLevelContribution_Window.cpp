#include "social/clubscreens/giving/ClubLevelContribution_Window.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/counters/CoinCounter.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/counters/GemCounter.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Ease.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/PanelryNetworkedButton.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ForeignText.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/myclub/LeaguesUI_MyClubLevelDetails.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"
#include "ui/windows/KVQWindow.h"

namespace KVQ::Social::Leagues {

using This = ClubLevelContribution_Window;
using Gems = ClubLevelContribution_WindowGems;
using Levels = LeaguesUI_MyClubLevelDetails;
using enum This::ContributeState;

static const auto described =
    Describe<This, FrameSkipper>("ClubLevelContribution_Window")
        .Required("clubNameText", &This::clubNameText)
        .Required("clubLevelText", &This::clubLevelText)
        .Required("progressRemainingText", &This::progressRemainingText)
        .Required("clubLevelSlider", &This::clubLevelSlider)
        .Required("selectionButtons", &This::selectionButtons)
        .Required("choiceButtonsText", &This::choiceButtonsText)
        .Field("choicesCanvasGroup", &This::choicesCanvasGroup)
        .Required("contributeButton", &This::contributeButton)
        .Required("contributeButtonLabel", &This::contributeButtonLabel)
        .Required("contributeButtonAmount", &This::contributeButtonAmount)
        .Required("contributeButtonTime", &This::contributeButtonTime)
        .Required("contributeButtonAmountGroup", &This::contributeButtonAmountGroup)
        .Required("contributeButtonTimeGroup", &This::contributeButtonTimeGroup)
        .Required("contributeButtonOverlay", &This::contributeButtonOverlay)
        .Required("contributeLowCreditsError", &This::contributeLowCreditsError)
        .Required("contributeCooldownError", &This::contributeCooldownError)
        .Required("contributeMaxLevelError", &This::contributeMaxLevelError)
        .Required("contributeAnimParent", &This::contributeAnimParent)
        .Required("levelUpParticles", &This::levelUpParticles)
        .Field("coinsGainedAnim", &This::coinsGainedAnim)
        .Function("OnMyGuildUpdate", &This::OnMyGuildUpdate);
static const auto describedGems = Describe<Gems, This>("ClubLevelContribution_WindowGems")
                                      .Required("gemGainedAnim", &Gems::gemGainedAnim);

This::Currency This::currency() const {
  return {App::Player()->credits(), coinsGainedAnim.get(),
          Localization::Localize("num_coins_remaining", "{0} Coins Remaining"),
          TrackerPurchasePoints::Club_Contribute_OOC, ""};
}

This::Currency Gems::currency() const {
  return {App::Player()->gems(), gemGainedAnim.get(),
          Localization::Localize("num_gems_remaining", "{0} Gems Remaining"),
          TrackerPurchasePoints::Club_Contribute_OOG, GameStoreUI::GemsTitle()};
}

void This::OnStart() {
  Observe(this, {LeaguesNotifyType::OnMyGuildUpdate});
  contributeButton->clicked.Add(this, &This::ContributeButton_OnInitialClick);
  contributeButton->OnConnectionClick.Add(this, &This::ContributeButton_OnConnectionClick);
  for (int i = 0; i < std::ssize(selectionButtons); ++i)
    selectionButtons[i]->clicked.Add(this, [this, i] { SetSelectedIndex(i); });

  CurrencyCollectAnimationInstantiator* const animation = currency().animation;
  animation->OnCompleteCallback = {this, &This::ConcludeAnimation};
  if (const CurrencyStatView* const counter = animation->Counter();
      counter && counter->storeButton) {
    SetShown(counter->storeButton, true);
    counter->storeButton->clicked.Set(this, &This::RedirectToStore);
  }
}

void This::OnDisabled() {
  CancelTimers();
  isAnimating = isAwaitingResponse = isAwaitingPing = false;
}

// ---- its look ----

void This::OnMyGuildUpdate() {
  if (!isAwaitingResponse) RefreshUI(false);
}

void This::RefreshUI(bool enabling) {
  lastDonationTime = Clubs()->MyProfile()->GetContributedAt();
  contributionValues.resize(choiceButtonsText.size());
  for (int i = 0; i < std::ssize(contributionValues); ++i) {
    contributionValues[i] = LeaguesEconomy::GetSupportOption(i);
    choiceButtonsText[i]->SetText(Abbreviated(contributionValues[i], true));
  }
  HideErrors();
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  clubNameText->SetText(ForeignText(club->Name));
  clubLevelText->SetText(ToText(club->guildLevel));
  SetSliderValue(Levels::Progress(*club), enabling);
  if (Levels::AtLastLevel(*club)) {
    progressRemainingText->SetText(Localization::Localize("max_club_level", "Maximum Club Level!"));
  } else {
    SetProgressRemainingText();
  }
  UpdateLogic();
}

void This::SetProgressRemainingText() {
  const Guild& club = *Clubs()->MyGuild();
  const Decimal missing = club.NextLevel().CoinSupportRequired() - Levels::GivenThisLevel(club);
  progressRemainingText->SetText(
      Format(currency().remainingFormat, missing > 0 ? Abbreviated(missing, true) : "0"));
}

void This::SetSliderValue(float val, bool instant) {
  Tween::KillAll(clubLevelSlider);
  if (instant || val < clubLevelSlider->value()) return clubLevelSlider->SetValue(val);
  Tween::Number(clubLevelSlider, clubLevelSlider->value(), val, 0.3f,
                {clubLevelSlider.get(), &Slider::SetValue})
      .SetEase(Ease::kLinear);
}

void This::SetSelectedIndex(int index) {
  selectedIndex = index;
  contributeButtonAmount->SetText(AmountText(contributionValues[index]));
  contributeLowCreditsError->SetActive(false);
}

void This::HideErrors() {
  for (SceneObject* error :
       {contributeLowCreditsError, contributeCooldownError, contributeMaxLevelError})
    error->SetActive(false);
}

TimeSpan This::CooldownLeft() const {
  return LeaguesEconomy::AllowedDonationInterval - (DateTimeCheat::UtcNow() - lastDonationTime);
}

void This::UpdateLogic() {
  // A tap while somebody else waited for a ping has asked for none.
  if (const auto* const pinger = NetworkConnectivityPinger::Instance();
      !pinger || pinger->OnPingDone.empty())
    isAwaitingPing = false;
  const GuildPtr club = Clubs()->MyGuild();
  if (!club || isAwaitingResponse) return SetContributeButtonState(WAIT);
  if (Levels::AtLastLevel(*club)) return SetContributeButtonState(MAX_LEVEL);
  const TimeSpan left = CooldownLeft();
  if (left < TimeSpan()) return SetContributeButtonState(CONTRIBUTE);
  SetContributeButtonState(TIMER);
  contributeButtonTime->SetText(Format("{0}:{1}:{2}",
                                       TwoDigits(static_cast<int>(left.totalHours())),
                                       TwoDigits(left.minutes()), TwoDigits(left.seconds())));
}

void This::SetContributeButtonState(ContributeState state) {
  if (isAwaitingPing || isAwaitingResponse) state = WAIT;
  const bool offersAmount = state == CONTRIBUTE || state == WAIT;
  contributeButtonLabel->SetText(state == MAX_LEVEL
                                     ? Localization::Localize("max_level", "MAX LEVEL")
                                     : Localization::Localize("contribute_upper", "CONTRIBUTE"));
  contributeButton->SetInteractable(state == CONTRIBUTE);
  contributeButtonOverlay->SetActive(state != CONTRIBUTE);
  contributeButtonTimeGroup->SetActive(state == TIMER);
  contributeButtonAmountGroup->SetActive(offersAmount);
  contributeButtonAmount->SetText(AmountText(contributionValues[selectedIndex]));
  if (offersAmount) contributeCooldownError->SetActive(false);
}

// ---- a contribution ----

void This::ContributeButton_OnInitialClick() {
  isAwaitingPing = true;
  SetContributeButtonState(WAIT);
}

void This::ContributeButton_OnConnectionClick(bool connected) {
  isAwaitingPing = false;
  if (connected) return OnContributeButtonClick();
  LeaguesUIManager::Instance()->ShowConnectionRequired();
  KVQWindow::CloseWindow(object());
}

void This::OnContributeButtonClick() {
  if (isAnimating || isAwaitingResponse) return;
  ContributionAmountCredits = contributionValues[selectedIndex];
  HideErrors();
  if (!CheckAllowedAndShowError()) return;
  isAnimating = isAwaitingResponse = true;
  SetContributeButtonState(WAIT);
  Clubs()->ContributeCoins(ContributionAmountCredits, {this, &This::SuccessfulContribution});
}

bool This::CheckAllowedAndShowError() {
  const GuildPtr club = Clubs()->MyGuild();
  if (CooldownLeft() >= TimeSpan()) {
    contributeCooldownError->SetActive(true);
  } else if (ContributionAmountCredits > currency().balance) {
    RedirectToStore();
  } else if (club && Levels::AtLastLevel(*club)) {
    contributeMaxLevelError->SetActive(true);
  } else {
    return club != nullptr;
  }
  return false;
}

void This::SuccessfulContribution(bool success) {
  if (!success) TellOfFailure();
  if (running()) StartRoutine(DeferredUpdate(success));
}

Routine This::DeferredUpdate(bool success) {
  constexpr float kLongestAnimation = 4;  // seconds
  co_await Seconds(0.25);
  isAwaitingResponse = false;
  const std::string level = clubLevelText->text();
  RefreshUI(false);
  const Currency paid = currency();
  CurrencyStatView* const counter = paid.animation->Counter();
  if (!success || !counter) co_return ConcludeAnimation();
  PlaySound("ClubGift");
  After(kLongestAnimation, "Conclude", {this, &This::ConcludeAnimation});
  paid.animation->Play((paid.balance + ContributionAmountCredits).ToInt(), paid.balance, -1,
                       contributeAnimParent, counter->AppleIcon());

  co_await Seconds(paid.animation->GetParticles()->statViewDelay);
  Tween::PunchScale(contributeAnimParent, {0.15f, 0.15f}, 0.3f, 1);
  if (clubLevelText->text() == level) co_return;
  PlaySound("ClubFanfare");
  levelUpParticles->Play();
  Tween::PunchScale(clubLevelText->object()->parent(), {0.3f, 0.3f}, 0.45f, 1);
}

void This::RedirectToStore() {
  const Currency lacking = currency();
  const Action comeBack(LeaguesWindowManager::Instance(), [] { ShowInClubs<This>(true); });
  WGStoreProxy::Open(lacking.purchasePoint,
                     {.focus = lacking.storeFocus, .outOfCoins = true, .onClose = comeBack});
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Social::Leagues
