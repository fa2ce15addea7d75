/*
 * Lets the player give one of several fixed amounts towards the club's next level. A tap first
 * waits for the connection check, then passes the checks of cooldown, funds and last level, and
 * only then reaches the server. After the answer, DeferredUpdate redraws the window and plays the
 * currency's flight. While isAwaitingResponse is up the button stays in WAIT and outside updates
 * cause no redraw; isAnimating is raised along with it and also keeps out another gift.
 */
#include "social/clubscreens/giving/ClubLevelContribution_Window.h"

#include "app/App.h"
#include "app/due/Orders.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "common/ClockText.h"
#include "common/ForeignText.h"
#include "common/Localization.h"
#include "economy/counters/CoinCounter.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/counters/GemCounter.h"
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
#include "net/PanelryNetworkedButton.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/myclub/LeaguesUI_MyClubLevelDetails.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "ui/audio/Play.h"

namespace KVQ::Social::Leagues {

using enum ClubLevelContribution_Window::ContributeState;

DESCRIBE(ClubLevelContribution_Window, FrameSkipper) {
  REQUIRED(clubNameText, clubLevelText, progressRemainingText, clubLevelSlider, selectionButtons,
           choiceButtonsText, contributeButton, contributeButtonLabel, contributeButtonAmount,
           contributeButtonTime, contributeButtonAmountGroup, contributeButtonTimeGroup,
           contributeButtonOverlay, contributeLowCreditsError, contributeCooldownError,
           contributeMaxLevelError, purpose, orderWaits, contributeAnimParent, levelUpParticles);
  FIELDS(choicesCanvasGroup, coinsGainedAnim);
  FUNCTIONS(OnMyGuildUpdate);
}
DESCRIBE(ClubLevelContribution_WindowGems, ClubLevelContribution_Window) {
  REQUIRED(gemGainedAnim);
}

// Gathers all that depends on the currency, so that the rest of the code serves coins and gems
// alike. The balance is the one at the moment of the call, so a caller that needs it after a gift
// must ask again.
ClubLevelContribution_Window::Currency ClubLevelContribution_Window::currency() const {
  return {CurrencyType::credits, App::Player()->credits(), coinsGainedAnim.get(),
          Localization::Localize("num_coins_remaining", "{0} Coins Remaining"),
          TrackerPurchasePoints::Club_Contribute_OOC};
}

ClubLevelContribution_Window::Currency ClubLevelContribution_WindowGems::currency() const {
  return {CurrencyType::gems, App::Player()->gems(), gemGainedAnim.get(),
          Localization::Localize("num_gems_remaining", "{0} Gems Remaining"),
          TrackerPurchasePoints::Club_Contribute_OOG};
}

void ClubLevelContribution_Window::OnStart() {
  Observe(this, {LeaguesNotifyType::OnMyGuildUpdate});
  // The plain click only refreshes the button's look; the gift itself waits for the result of the
  // connection check.
  contributeButton->clicked.Add(this,
                                &ClubLevelContribution_Window::ContributeButton_OnInitialClick);
  contributeButton->OnConnectionClick.Add(
      this, &ClubLevelContribution_Window::ContributeButton_OnConnectionClick);
  for (int i = 0; i < std::ssize(selectionButtons); ++i)
    selectionButtons[i]->clicked.Add(this, [this, i] { SetSelectedIndex(i); });

  CurrencyCollectAnimationInstantiator* const animation = currency().animation;
  animation->OnCompleteCallback = {this, &ClubLevelContribution_Window::ConcludeAnimation};
  if (const CurrencyStatView* const counter = animation->Counter();
      counter && counter->storeButton) {
    SetShown(counter->storeButton, true);
    counter->storeButton->clicked.Set(this, &ClubLevelContribution_Window::RedirectToStore);
  }
}

void ClubLevelContribution_Window::OnDisabled() {
  CancelTimers();
  // An answer that comes after closing starts no DeferredUpdate, which would have lowered
  // isAwaitingResponse. Left up, it would hold the button in WAIT at the next opening.
  isAnimating = isAwaitingResponse = false;
}

// ---- its look ----

void ClubLevelContribution_Window::OnMyGuildUpdate() {
  // DeferredUpdate finds a new level by comparing the label before and after its own redraw. A
  // redraw in between would change the label early, and the fanfare would be missed.
  if (!isAwaitingResponse) RefreshUI(false);
}

// When enabling, the slider jumps to its value instead of gliding. Without a club, only the
// amounts and the error notes are brought up to date.
void ClubLevelContribution_Window::RefreshUI(bool enabling) {
  lastDonationTime = Clubs()->MyProfile()->GetContributedAt();
  // The labels decide how many amounts there are. Each selection button needs a label of the same
  // index, or its tap would read past the end of the amounts.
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
  SetSliderValue(LeaguesUI_MyClubLevelDetails::Progress(*club), enabling);
  if (LeaguesUI_MyClubLevelDetails::AtLastLevel(*club)) {
    progressRemainingText->SetText(Localization::Localize("max_club_level", "Maximum Club Level!"));
  } else {
    SetProgressRemainingText();
  }
  // Comes last, as the button's state depends on the donation time and the amounts set above.
  UpdateLogic();
}

void ClubLevelContribution_Window::SetProgressRemainingText() {
  const Guild& club = *Clubs()->MyGuild();
  // Needs a club below its last level, which RefreshUI has checked. If the next level takes 1000
  // and 400 are given, 600 remain; with 1000 or more given, the text shows 0.
  const Decimal missing =
      club.NextLevel().CoinSupportRequired() - LeaguesUI_MyClubLevelDetails::GivenThisLevel(club);
  progressRemainingText->SetText(
      Format(currency().remainingFormat, missing > 0 ? Abbreviated(missing, true) : "0"));
}

void ClubLevelContribution_Window::SetSliderValue(float val, bool instant) {
  Tween::KillAll(clubLevelSlider);
  // A lower value, as after a new level, is set at once so that the bar does not run backwards:
  // 0.9 to 0.1 jumps, while 0.4 to 0.6 glides for 0.3 seconds.
  if (instant || val < clubLevelSlider->value()) return clubLevelSlider->SetValue(val);
  Tween::Number(clubLevelSlider, clubLevelSlider->value(), val, 0.3f,
                {clubLevelSlider.get(), &Slider::SetValue})
      .SetEase(Ease::kLinear);
}

void ClubLevelContribution_Window::SetSelectedIndex(int index) {
  selectedIndex = index;
  contributeButtonAmount->SetText(AmountText(contributionValues[index]));
  // The note was about the amount chosen before.
  contributeLowCreditsError->SetActive(false);
}

void ClubLevelContribution_Window::HideErrors() {
  for (SceneObject* error :
       {contributeLowCreditsError, contributeCooldownError, contributeMaxLevelError})
    error->SetActive(false);
}

TimeSpan ClubLevelContribution_Window::CooldownLeft() const {
  // With an interval of 8 hours, a gift 5 hours ago leaves 3, and one 9 hours ago leaves -1. Only
  // a negative rest allows a new gift; exactly zero still counts as waiting, here and in the check
  // before sending.
  return LeaguesEconomy::AllowedDonationInterval - (DateTimeCheat::UtcNow() - lastDonationTime);
}

void ClubLevelContribution_Window::UpdateLogic() {
  const GuildPtr club = Clubs()->MyGuild();
  const bool ordered = Orders::IsOpen(LeaguesServerController::coins_index);
  // An open order replaces the usual text only when this window is not itself waiting for an
  // answer.
  purpose->SetActive(!ordered || isAwaitingResponse);
  orderWaits->SetActive(ordered && !isAwaitingResponse);
  // The order of these cases matters: waiting hides everything else, and at the last level no
  // cooldown is shown.
  if (!club || ordered || isAwaitingResponse) return SetContributeButtonState(WAIT);
  if (LeaguesUI_MyClubLevelDetails::AtLastLevel(*club)) return SetContributeButtonState(MAX_LEVEL);
  const TimeSpan left = CooldownLeft();
  if (left < TimeSpan()) return SetContributeButtonState(CONTRIBUTE);
  SetContributeButtonState(TIMER);
  contributeButtonTime->SetText(ClockText::Hours(left));
}

void ClubLevelContribution_Window::SetContributeButtonState(ContributeState state) {
  // Overrides whatever the caller asks for, so that no redraw can free the button during a
  // connection check or before the server's answer.
  if (isAwaitingPing() || isAwaitingResponse) state = WAIT;
  const bool offersAmount = state == CONTRIBUTE || state == WAIT;
  contributeButtonLabel->SetText(state == MAX_LEVEL
                                     ? Localization::Localize("max_level", "MAX LEVEL")
                                     : Localization::Localize("contribute_upper", "CONTRIBUTE"));
  contributeButton->WaitingStatus(state == WAIT);
  contributeButton->SetInteractable(state == CONTRIBUTE);
  // Another amount may be picked during the cooldown or at the last level, but not while waiting.
  for (Button* const choice : selectionButtons) choice->SetInteractable(state != WAIT);
  contributeButtonOverlay->SetActive(state != CONTRIBUTE);
  contributeButtonTimeGroup->SetActive(state == TIMER);
  contributeButtonAmountGroup->SetActive(offersAmount);
  contributeButtonAmount->SetText(AmountText(contributionValues[selectedIndex]));
  if (offersAmount) contributeCooldownError->SetActive(false);
}

// ---- a contribution ----

bool ClubLevelContribution_Window::isAwaitingPing() const {
  return contributeButton->isAsking();
}

void ClubLevelContribution_Window::ContributeButton_OnInitialClick() {
  UpdateLogic();
}

void ClubLevelContribution_Window::ContributeButton_OnConnectionClick(bool connected) {
  connected ? OnContributeButtonClick() : LeaguesUIManager::Instance()->ShowConnectionRequired();
}

void ClubLevelContribution_Window::OnContributeButtonClick() {
  if (isAnimating || isAwaitingResponse) return;
  // Set before the checks, since CheckAllowedAndShowError tests this amount. DeferredUpdate needs
  // it again, when another choice may already be selected.
  ContributionAmountCredits = contributionValues[selectedIndex];
  HideErrors();
  if (!CheckAllowedAndShowError()) return;
  // Raised before the request, so that a club update arriving during it is already held back.
  isAnimating = isAwaitingResponse = true;
  SetContributeButtonState(WAIT);
  Clubs()->ContributeCoins(ContributionAmountCredits,
                           {this, &ClubLevelContribution_Window::SuccessfulContribution});
}

bool ClubLevelContribution_Window::CheckAllowedAndShowError() {
  const GuildPtr club = Clubs()->MyGuild();
  const Currency paid = currency();
  // The button is off during the cooldown, yet the connection check takes time, so all conditions
  // are tested again. The first that fails ends the check, and a missing club refuses without a
  // note.
  if (CooldownLeft() >= TimeSpan()) {
    contributeCooldownError->SetActive(true);
  } else if (!WGStoreProxy::Affords({ContributionAmountCredits, paid.type}, paid.purchasePoint,
                                    {.from = this})) {
    return false;
  } else if (club && LeaguesUI_MyClubLevelDetails::AtLastLevel(*club)) {
    contributeMaxLevelError->SetActive(true);
  } else {
    return club != nullptr;
  }
  return false;
}

void ClubLevelContribution_Window::SuccessfulContribution(bool success) {
  // An order that is still open is not told as a failure; the redraw that follows shows that it
  // waits.
  if (!success && !Orders::IsOpen(LeaguesServerController::coins_index)) TellOfFailure();
  if (running()) StartRoutine(DeferredUpdate(success));
}

Routine ClubLevelContribution_Window::DeferredUpdate(bool success) {
  constexpr float kLongestAnimation = 4;  // seconds
  co_await Seconds(0.25);
  // Must be lowered before RefreshUI, which would otherwise leave the button in WAIT.
  isAwaitingResponse = false;
  const std::string level = clubLevelText->text();
  RefreshUI(false);
  const Currency paid = currency();
  CurrencyStatView* const counter = paid.animation->Counter();
  // With no gift made or no counter to take the icon from, no animation will report its end, so it
  // is concluded here.
  if (!success || !counter) co_return ConcludeAnimation();
  PlaySound("ClubGift");
  // Concludes after four seconds even if the animation's own callback has not come by then.
  After(kLongestAnimation, "Conclude", {this, &ClubLevelContribution_Window::ConcludeAnimation});
  // The balance is taken as already reduced, so the count starts at the sum: with 900 left after
  // giving 100, it runs from 1000 down to 900.
  paid.animation->Play((paid.balance + ContributionAmountCredits).ToInt(), paid.balance, -1,
                       contributeAnimParent, counter->AppleIcon());

  co_await Seconds(paid.animation->GetParticles()->statViewDelay);
  Tween::PunchScale(contributeAnimParent, {0.15f, 0.15f}, 0.3f, 1);
  // The same text as before the redraw means no new level, and the fanfare is left out.
  if (clubLevelText->text() == level) co_return;
  PlaySound("ClubFanfare");
  levelUpParticles->Play();
  Tween::PunchScale(clubLevelText->object()->parent(), {0.3f, 0.3f}, 0.45f, 1);
}

void ClubLevelContribution_Window::RedirectToStore() {
  const Currency given = currency();
  WGStoreProxy::Open(given.purchasePoint, {.outOf = given.type, .from = this});
}

}  // namespace KVQ::Social::Leagues
