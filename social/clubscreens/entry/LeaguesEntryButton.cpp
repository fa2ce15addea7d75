/*
 * Keeps the club button in step with the club data and decides what a tap does. Each notice leads
 * through CheckActive to UpdateButtonUI, which draws the crest and sets the two reward flags; a
 * tap then reads those flags to pay the daily reward, follow a teaser or simply enter. In the
 * reward amounts above zero means coins are waiting, and -1 marks a teaser that has not been
 * followed yet. While the payout animation plays, the flags and tooltip are frozen.
 */
#include "social/clubscreens/entry/LeaguesEntryButton.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "common/ForeignText.h"
#include "common/Localization.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "net/PanelryNetworkedButton.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ClubStyle.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/entry/WGLeaguesLoadingPopup.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/identity/AvatarConfig.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StageHooks.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesEntryButton, Component) {
  REQUIRED(networkedButton, clubAvatarImage);
  FIELDS(gameButton, disablesButton, displayLeagueName, labelText, defaultImage,
         rewardAvailableTooltip, rewardIcon, guildAvatarHandler);
  // These names must match those observed in OnCreated.
  Function("OnServerSync", &LeaguesEntryButton::CheckActive);
  Function("OnMyProfileUpdate", &LeaguesEntryButton::CheckActive);
  Function("OnDataUpdate", &LeaguesEntryButton::CheckActive);
  Function("OnLocalize", &LeaguesEntryButton::CheckActive);
}

PanelryNetworkedButton* LeaguesEntryButton::getButton() const {
  return networkedButton;
}

void LeaguesEntryButton::OnCreated() {
  // A disabled button is wired to neither taps nor notices.
  if (!enabled()) return;
  networkedButton->OnConnectionClick.Add(this, &LeaguesEntryButton::OnConnectionClick);
  // The payout animation moves the coin, so its resting place is noted here, before any animation
  // can run.
  if (rewardIcon) iconPlace_ = rewardIcon->position();
  // The club and the day's reward come in other answers than the profile.
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnServerSync", "OnMyProfileUpdate", "OnDataUpdate", "OnLocalize"});
}

// ---- its look ----

void LeaguesEntryButton::CheckActive() {
  const bool ready =
      LeaguesManager::IsAvailable() && LeaguesManager::Instance()->InitialResponseSuccess();
  // If the clubs are not ready, a button with disablesButton is hidden and not redrawn; one
  // without it stays as it is and is still redrawn, provided the club data exists.
  if (ready || disablesButton) object()->SetActive(ready);
  if (Clubs() && (ready || !disablesButton)) UpdateButtonUI();
}

void LeaguesEntryButton::ShowClub() {
  const GuildPtr club = Clubs()->MyGuild();
  SetShown(clubAvatarImage, club != nullptr);
  SetShown(defaultImage, !club);
  // This target is shared by all entry buttons and is rewritten at each redraw, so it follows the
  // player's joining or leaving a club.
  LeaguesUIManager::openDirectlyToContainer = club ? 1 : -1;
  if (!club) {
    if (labelText) labelText->SetText(Localization::Localize("league_upper", "League"));
    return;
  }
  if (labelText && displayLeagueName) labelText->SetText(ForeignText(club->Name));
  const AvatarConfig& crests =
      guildAvatarHandler ? *guildAvatarHandler : LeaguesUIManager::guildAvatarHandler();
  clubAvatarImage->SetSprite(crests.GetAvatarSpriteByID(club->AvatarId));
}

void LeaguesEntryButton::UpdateButtonUI() {
  ShowClub();
  // Clearing the flags now would take the tooltip away in mid-animation.
  // OnCollectDailyAnimationComplete calls again to catch up.
  if (playingEffect) return;
  showingFreeCoins = showingDailyReward = false;
  if (!rewardAvailableTooltip) return;
  const Decimal &season = Clubs()->SeasonRewardAmount, &daily = Clubs()->DailyRewardAmount;
  // In a level, season 0 and daily 5 offer the daily reward. Season 40 lights the tooltip but sets
  // no flag, so a tap enters the clubs. Season -1 can tease with free coins only outside a level,
  // because in a level this first branch takes it.
  if (season <= 0 && gameButton) {
    // What a member has earned, he also takes after he has left.
    showingDailyReward = daily > 0 || (daily == -1 && !Clubs()->MyGuild());
  } else if (season == -1) {
    showingFreeCoins = ClubStyle::OfThisGame()().teasesWithCoins;
  }
  rewardAvailableTooltip->SetActive(season > 0 || showingDailyReward || showingFreeCoins);
}

// ---- a tap ----

void LeaguesEntryButton::OnConnectionClick(bool connected) {
  if (!connected) {
    ClubStyle::OfThisGame()().offlineAsFlyout ? WGMessagePopup::TellOffline()
                                              : WGMessagePopup::TellOfflineNext();
  } else if (showingDailyReward) {
    // During the animation showingDailyReward stays true, so a second tap lands here again;
    // playingEffect keeps it from starting another payout.
    if (Clubs()->DailyRewardAmount > 0 && !playingEffect) {
      StartRoutine(CollectDailyReward());
    } else if (!Clubs()->MyGuild()) {
      FollowTeaser(Clubs()->DailyRewardAmount);
    }
  } else if (showingFreeCoins) {
    FollowTeaser(Clubs()->SeasonRewardAmount);
  } else {
    Enter();
  }
}

// The amount is a reference into the shared club data. Turning -1 into 0 there uses up the teaser,
// so the redraw in OnEntered no longer offers it; any other value is left alone.
void LeaguesEntryButton::FollowTeaser(Decimal& amount) {
  if (amount != -1) return;
  const SceneObject* const opened = MetaGame().OnLeaguesEntryButtonClicked();
  amount = 0;
  OnEntered(opened ? opened->Get<WGLeaguesLoadingPopup>() : nullptr);
}

void LeaguesEntryButton::Enter() {
  const bool member = Clubs()->MyGuild() != nullptr;
  if (member) {
    WGLeaguesLoadingPopup::NoteAccessPoint(gameButton);
  } else if (Clubs()->SeasonRewardAmount == -1) {
    // Going in by the normal way also uses up the season teaser, even where it was never
    // displayed.
    Clubs()->SeasonRewardAmount = 0;
  }
  const bool ownWay = !member && ClubStyle::OfThisGame()().benefitsInside;
  SceneObject* const opened = ownWay ? MetaGame().OnLeaguesEntryButtonClicked() : nullptr;
  auto* const popup = !ownWay  ? WGLeaguesLoadingPopup::Open()
                      : opened ? opened->Get<WGLeaguesLoadingPopup>()
                               : nullptr;
  OnEntered(popup);
}

// The popup may be null. Then no entry is announced, so screens that hide on entry stay visible,
// but the button is still redrawn because a teaser may have been used up.
void LeaguesEntryButton::OnEntered(WGLeaguesLoadingPopup* popup) {
  if (popup) popup->onLeaguesExitAction = onExitLeaguesAction;
  if (popup) onLeaguesEntryAction();
  UpdateButtonUI();
}

// ---- the day's reward: paid at the tap, and then shown ----

Routine LeaguesEntryButton::CollectDailyReward() {
  playingEffect = true;
  // The coins are in the balance from here on, before anything moves. The counter is therefore set
  // back: with 500 credits and a reward of 40 the balance is 540, the counter shows 500 and later
  // runs from 500 to 540.
  const Decimal paid = Clubs()->CollectDailyReward();
  const Ref<PanelryGenericCoinsGainedAnim> counter = StageHooks::Get().levelCoins();
  if (counter) counter->Set(App::Player()->credits() - paid);

  co_await Tween::MoveY(rewardIcon, 110, 0.5f);
  co_await Tween::Shake(rewardIcon, 10, 1);
  rewardIcon->Get<Image>()->SetAlpha(0);
  if (auto* const sparks = rewardIcon->GetBelow<Particles>()) sparks->Play();
  PlaySound("WordStarredSuccess");
  // The balance is read afresh, as it may have changed during the waits. Without a counter the
  // change is announced instead.
  if (counter)
    counter->Play(App::Player()->credits() - paid, App::Player()->credits(), rewardIcon);
  else
    CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  co_await Seconds(1);
  OnCollectDailyAnimationComplete();
}

void LeaguesEntryButton::OnCollectDailyAnimationComplete() {
  // This must be cleared before UpdateButtonUI, which otherwise returns early and leaves the old
  // tooltip standing. The coin gets back its place and opacity for the next reward.
  playingEffect = false;
  rewardIcon->SetPosition(iconPlace_);
  rewardIcon->Get<Image>()->SetAlpha(1);
  UpdateButtonUI();
}

}  // namespace KVQ::Social::Leagues
