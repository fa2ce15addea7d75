/*
 * Shows how a daily level ended and takes one choice from the player. Opening it reads the stars
 * and the owed reward, then a routine plays the stars in and, at its end, unlocks the buttons
 * through `ready_`. Going on pays what is owed, flies the amounts one after another, queues the
 * calendar and closes. A retry pays as well, then closes and passes on the price that was shown. A
 * repeating timer keeps that price and the gala's offer current until a retry begins or the window
 * is disabled.
 */
#include "features/daily/screens/WGDailyChallengeLevelComplete.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/WordGameEventsController.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/screens/DailyChallengeProgressUI.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/Doors.h"
#include "words/board/WordRegion.h"
#include "words/streak/GoldenMultiplierManager.h"

#include <algorithm>

DESCRIBE(WGDailyChallengeLevelComplete, Popup) {
  REQUIRED(graphic_sun, graphic_moon, lessStarsGroup, progress, description, retryUnlockAmount,
           starGroup, starMoldkit, button_continue_less_stars, button_retry_less_stars,
           fullStarsGroup, starsGroup, regularReward, coinReward, appleReward,
           button_continue_completed, coinsAnim, goldenCurrencyAnimControl, goldenGalaReward,
           goldenGalaOverlay, galaCoinReward, galaAppleReward, button_gala_rewards,
           goldenMultiplierGroup, goldenMultiplierBonusApples, goalsGroup, weeklyProgressUI,
           monthlyProgressUI, weekStarParticles, monthStarParticles);
  FIELDS(dcStars, starPunchDuration);
}

// Null unless a gala exists and is running, so callers need to test one pointer. The overlay and
// the gala button ask DailyHooks directly, since they depend on the subscription instead.
static const DailyHooks::Gala* RunningGala() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  return gala && gala->running() ? gala : nullptr;
}

void WGDailyChallengeLevelComplete::OnCreated() {
  button_retry_less_stars->clicked.Add(this, &WGDailyChallengeLevelComplete::OnRetryButtonClicked);
  button_continue_less_stars->clicked.Add(this,
                                          &WGDailyChallengeLevelComplete::GrantCompleteReward);
  button_continue_completed->clicked.Add(this, &WGDailyChallengeLevelComplete::GrantCompleteReward);
  button_gala_rewards->clicked.Add(this, &WGDailyChallengeLevelComplete::OnGalaRewardsClicked);
}

void WGDailyChallengeLevelComplete::OnEnabled() {
  UpdateUIForDay();
  PlaySound(GeneralClip::LevelComplete);
  WGDailyChallengeManager::Instance()->OnWeeklyMonthlyRewardCollected.AddOnce(
      this, &WGDailyChallengeLevelComplete::OnRewardCollected);
  Every(0.25f, "offers", {this, &WGDailyChallengeLevelComplete::UpdateOffers});
  // Locks the choice until Appear has played out. A `ready_` left true by an earlier opening would
  // let a tap through at once.
  SetButtons(false);
  StartRoutine(Appear());
}

void WGDailyChallengeLevelComplete::OnDisabled() {
  CancelTimers();
  // The manager may be gone before the window is, so it is tested here, unlike in OnEnabled.
  if (WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance())
    manager->OnWeeklyMonthlyRewardCollected.Remove(this);
}

// ---- what it shows ----

void WGDailyChallengeLevelComplete::UpdateUIForDay() {
  const DailyChallengeStatus& status = WGDailyChallengeManager::Instance()->Status;
  stars_ = status.lastPlayedLevel.stars;
  // Copied before anything is paid: ShowRewards still needs these amounts after PayOwed has run.
  reward_ = DailyChallengeReward::Owed();
  graphic_sun->SetActive(status.playingDayMorning);
  graphic_moon->SetActive(!status.playingDayMorning);

  // A running gala brings up the reward side whatever the stars, so one star then shows no
  // progress line and no less-stars group.
  const bool full = RunningGala() || stars_ >= WGDailyChallengeManager::REQUIRED_STARS;
  fullStarsGroup->SetActive(full);
  lessStarsGroup->SetActive(!full);
  starsGroup->SetActive(full || WGDailyChallengeManager::dcRevamp());
  goalsGroup->SetActive(WGDailyChallengeManager::dcRevamp());
  coinReward->SetText(ToText(reward_.coins));
  appleReward->SetText(ToText(reward_.golden));
  // With two stars, indexes 0 and 1 show and index 2 stays hidden.
  for (int i = 0; i < std::ssize(dcStars); ++i) dcStars[i]->SetActive(i < stars_);
  if (!full) ShowProgress();
  SetupGalaRewards();
  UpdateOffers();
  if (GoldenMultiplierManager::IsAvaialable())
    After(1, "multiplier", {this, &WGDailyChallengeLevelComplete::SetupGoldenMultiplierUI});
}

void WGDailyChallengeLevelComplete::ShowProgress() {
  const WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  description->SetText(manager.Status.playingDayMorning
                           ? Localization::Localize("daily_challenge_morning_description",
                                                    "Collect more Suns to earn 3 Stars!")
                           : Localization::Localize("daily_challenge_evening_description",
                                                    "Collect more Moons to earn 3 Stars!"));
  starGroup->PlaceStars(starMoldkit, manager.StarThresholds());
  starGroup->Setup(stars_);
  // The right anchor is the share reached: at 0.4 the fill grows from nothing to the left 40
  // percent of its parent. At zero it is hidden.
  const float done = manager.Status.lastPlayedLevel.progress;
  progress->SetActive(done > 0);
  Tween::Number(progress, 0, done, 0.6f, [this](float part) {
    progress->SetAnchors({0, 0}, {part, 1});
  });
}

void WGDailyChallengeLevelComplete::SetupGalaRewards() {
  const DailyHooks::Gala* const gala = RunningGala();
  goldenGalaReward->SetActive(gala);
  if (!gala) return;
  galaCoinReward->SetText(ToText(gala->coinReward(stars_)));
  galaAppleReward->SetText(ToText(gala->appleReward(stars_)));
}

// The price changes at noon and midnight, the gala's offer with a purchase.
void WGDailyChallengeLevelComplete::UpdateOffers() {
  const WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  // OnRetryButtonClicked passes on this stored value, so the player is asked for the price on the
  // button and not for one worked out later.
  retryCost = manager.GetRetryCost(manager.DayPlayed(), manager.Status.playingDayMorning);
  retryUnlockAmount->SetText(ToText(retryCost));
  // This button has a second condition besides `ready_`, the challenge still being valid. That is
  // why SetButtons leaves it out of its list and calls this method instead.
  button_retry_less_stars->SetInteractable(ready_ && manager.IsPlayingValid());
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  goldenGalaOverlay->SetActive(gala && !gala->subscribed());
  // The timer brings this call round four times a second, so it has to bear repetition.
  DailyChallengeReward::OweGalaBonus();
}

// The board has paid the bonus already.
void WGDailyChallengeLevelComplete::SetupGoldenMultiplierUI() {
  const int bonus = GoldenMultiplierManager::Instance()->GetCurrentLevelCompleteBonus();
  // Without a bonus the group is left as it is. Otherwise it shows until the animation's callback
  // hides it again.
  if (bonus < 1) return;
  goldenMultiplierBonusApples->SetText(Format("+{0}", bonus));
  goldenMultiplierGroup->SetActive(true);
  goldenMultiplierGroup->GetBelow<CurrencyCollectAnimationInstantiator>()->PlayGain(
      bonus, {this, [this] { goldenMultiplierGroup->SetActive(false); }},
      goldenMultiplierBonusApples->object());
}

void WGDailyChallengeLevelComplete::SetButtons(bool interactable) {
  ready_ = interactable;
  for (Button* const button :
       {button_continue_less_stars, button_continue_completed, button_gala_rewards})
    button->SetInteractable(interactable);
  UpdateOffers();
}

// ---- its stars ----

Routine WGDailyChallengeLevelComplete::Appear() {
  // The pop is taken off the wait, so each star reaches full size on its beat. With a duration of
  // 0.3 the waits are 0.15, 0.25 and 0.35 seconds, the stars are full at 0.3, 0.4 and 0.5, and the
  // last punch ends at 0.8.
  constexpr float kPop = 0.15f;
  const float d = starPunchDuration;
  for (int i = 0; i < std::min<int>(stars_, std::ssize(dcStars)); ++i) {
    dcStars[i]->SetScale(0);
    Sequence(dcStars[i])
        .Wait(d + d * float(i) / 3 - kPop)
        .Append(Tween::Scale(dcStars[i], 1, kPop))
        .Append(Tween::PunchScale(dcStars[i], {0.2f, 0.2f}, d, 2, 0));
  }
  const float goals = WGDailyChallengeManager::dcRevamp() ? AnimateGoals() : 0;
  // Without goals this is one second, which outlasts the star animation at the default duration.
  // With goals it runs until a second after their stars arrive.
  co_await Seconds(goals + 1);
  SetButtons(true);
}

// How long it takes.
float WGDailyChallengeLevelComplete::AnimateGoals() {
  const WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  // Sets both bars to the manager's figures first, so that the gain is animated from there.
  OnRewardCollected();
  if (!manager.Econ) return 0;
  const int gained = manager.RecentStarGained;
  // No more stars fly than the goal lacks by the history. With 58 of 60 and a gain of 3, two fly;
  // a full goal gives zero or less, which AnimateGoal drops.
  AnimateGoal(*monthlyProgressUI, *monthStarParticles,
              std::min(gained, manager.Econ->RequiredMonthlyStars - manager.MonthHistory.stars));
  if (manager.PlayingCurrentWeek())
    AnimateGoal(*weeklyProgressUI, *weekStarParticles,
                std::min(gained, manager.Econ->RequiredWeeklyStars - manager.WeekHistory.stars));
  // The same sum AnimateGoal uses for its bar: three punches, 0.9 seconds by default, and then the
  // flight. It is returned even when nothing was gained, so the buttons wait just as long.
  const float arrival = monthStarParticles->life + 3 * starPunchDuration;
  if (gained > 0) Tween::Delay(this, arrival, [] { PlaySound("DailyStar"); });
  return arrival;
}

// The stars set off after three punches, and the bar starts to grow when their life is over, so it
// seems to fill as they land.
void WGDailyChallengeLevelComplete::AnimateGoal(DailyChallengeProgressUI& bar, Particles& stars,
                                                int gained) {
  if (gained < 1) return;
  const float start = 3 * starPunchDuration;
  Tween::Delay(this, start,
               [&bar, &stars, gained] { stars.FlyTo(bar.giftTransform, gained, stars.life); });
  bar.TweenProgressBar(gained, start + stars.life);
}

void WGDailyChallengeLevelComplete::OnRewardCollected() {
  weeklyProgressUI->InitializeWeeklyProgress();
  monthlyProgressUI->InitializeMonthlyProgress();
}

// ---- going on ----

void WGDailyChallengeLevelComplete::GrantCompleteReward() {
  // SetButtons clears `ready_` before the payment, so a second tap ends here and cannot start
  // another run of ShowRewards.
  if (!ready_) return;
  SetButtons(false);
  StartRoutine(ShowRewards(DailyChallengeReward::PayOwed()));
}

// Everything is paid by now, so the balances are final and each flight is reckoned back from them.
// With 100 coins before, 20 regular and 30 from the gala, the balance is 150: the first flight
// runs from 100 to 120, the second from 120 to 150.
Routine WGDailyChallengeLevelComplete::ShowRewards(DailyChallengeReward gala) {
  const Decimal coins = App::Player()->credits();
  const int golden = App::Player()->stars();
  co_await FlyCoins(reward_.coins, coins - gala.coins, regularReward->Find("Coin"));
  co_await FlyGolden(reward_.golden, golden - gala.golden, regularReward->Find("Apple"));
  co_await FlyCoins(gala.coins, coins, goldenGalaReward->Find("Coin"));
  co_await FlyGolden(gala.golden, golden, goldenGalaReward->Find("Apple"));
  OnGoldenCurrencyAnimFinished();
}

// Clears the flag and returns the action that sets it. All flights share this one flag, so they
// must run one at a time, as ShowRewards does by awaiting each.
Action WGDailyChallengeLevelComplete::Landing() {
  landed_ = false;
  return {this, [this] { landed_ = true; }};
}

Routine WGDailyChallengeLevelComplete::FlyCoins(Decimal amount, Decimal after, SceneObject* from) {
  // Nothing to fly means no callback would be awaited, so the routine goes straight on to the next
  // amount.
  if (amount <= 0) co_return;
  coinsAnim->OnCompleteCallback = Landing();
  coinsAnim->SetCoinStartPosition(from->worldPosition());
  coinsAnim->Play(after - amount, after);
  co_await Until([this] { return landed_; });
}

Routine WGDailyChallengeLevelComplete::FlyGolden(int amount, int after, SceneObject* from) {
  // Without a counter the flight is skipped. The reward is paid already, so just the animation is
  // lost.
  if (amount <= 0 || !goldenCurrencyAnimControl->Counter()) co_return;
  const Action land = Landing();
  goldenCurrencyAnimControl->OnCompleteCallback = land;
  goldenCurrencyAnimControl->Play(after - amount, after, -1, nullptr, from);
  // A second way to land: should the animation not report back within two seconds, the timer does,
  // and the player still gets to the calendar.
  After(2, "landed", land);
  co_await Until([this] { return landed_; });
  // Left running, the timer would go off during a later flight and set `landed_` too early.
  CancelTimer("landed");
}

void WGDailyChallengeLevelComplete::ShowDailyChallengePopup() {
  WGDailyChallengeManager::Instance()->LeaveChallenge();
  WGDailyChallengeV2Popup::Queue(true);
}

// Reached when the last flight has ended, or at once if there was nothing to fly. The calendar is
// queued before this window closes.
void WGDailyChallengeLevelComplete::OnGoldenCurrencyAnimFinished() {
  ShowDailyChallengePopup();
  if (auto* const events = WordGameEventsController::Instance())
    events->OnDailyChallengeRewardGranted();
  Close();
}

// ---- another try ----

void WGDailyChallengeLevelComplete::OnRetryButtonClicked() {
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  // The button's state can be a quarter of a second old, so validity is asked again at the tap.
  if (!ready_ || !manager.IsPlayingValid()) return;
  SetButtons(false);
  // Stops the ticks, so `retryCost` stays at the price that was tapped while the window closes.
  CancelTimer("offers");
  if (auto* const tutorial = DailyChallengeTutorialManager::Instance()) tutorial->CheckHomeClick();
  DailyChallengeReward::PayOwed();  // it may pay for the next try
  // Taken before Close and handed to Retry, which passes it to the store to run on closing if the
  // price cannot be met.
  const Action comeBack = WayBack(this);
  Close();
  WGDailyChallengeV2Popup::Retry(manager.DayPlayed(), manager.Status.playingDayMorning, retryCost,
                                 TrackerPurchasePoints::Game_DailyChallengeRetry_OOC, comeBack);
}

void WGDailyChallengeLevelComplete::OnGalaRewardsClicked() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  // A subscriber gets the gala's own information. Anyone else gets the subscription offer, with
  // the entry point noted first for tracking.
  if (gala && gala->subscribed()) return gala->showInfo();
  WGSubscriptionManager::subEntryPoint = TrackerPurchasePoints::GT_Golden_Gala_event_popup_post_dc;
  MetaGame().ShowFlyout("WGSubscriptionPopup");
}
