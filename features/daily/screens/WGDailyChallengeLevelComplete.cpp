#include "features/daily/screens/WGDailyChallengeLevelComplete.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventSound.h"
#include "features/daily/DailyHooks.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/screens/DailyChallengeProgressUI.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "ui/audio/WGAudioDefinition.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/WordRegion.h"
#include "words/streak/GoldenMultiplierManager.h"

#include <algorithm>

using This = WGDailyChallengeLevelComplete;
using Manager = WGDailyChallengeManager;
static const auto described =
    Describe<This, Component>("WGDailyChallengeLevelComplete")
        .Required("graphic_sun", &This::graphic_sun)
        .Required("graphic_moon", &This::graphic_moon)
        .Required("lessStarsGroup", &This::lessStarsGroup)
        .Required("progress", &This::progress)
        .Required("description", &This::description)
        .Required("retryUnlockAmount", &This::retryUnlockAmount)
        .Required("starGroup", &This::starGroup)
        .Required("starMoldkit", &This::starMoldkit)
        .Required("button_continue_less_stars", &This::button_continue_less_stars)
        .Required("button_retry_less_stars", &This::button_retry_less_stars)
        .Required("fullStarsGroup", &This::fullStarsGroup)
        .Required("starsGroup", &This::starsGroup)
        .Required("regularReward", &This::regularReward)
        .Field("dcStars", &This::dcStars)
        .Required("coinReward", &This::coinReward)
        .Required("appleReward", &This::appleReward)
        .Required("button_continue_completed", &This::button_continue_completed)
        .Required("coinsAnim", &This::coinsAnim)
        .Required("goldenCurrencyAnimControl", &This::goldenCurrencyAnimControl)
        .Required("goldenGalaReward", &This::goldenGalaReward)
        .Required("goldenGalaOverlay", &This::goldenGalaOverlay)
        .Required("galaCoinReward", &This::galaCoinReward)
        .Required("galaAppleReward", &This::galaAppleReward)
        .Required("button_gala_rewards", &This::button_gala_rewards)
        .Required("goldenMultiplierGroup", &This::goldenMultiplierGroup)
        .Required("goldenMultiplierBonusApples", &This::goldenMultiplierBonusApples)
        .Required("goalsGroup", &This::goalsGroup)
        .Required("weeklyProgressUI", &This::weeklyProgressUI)
        .Required("monthlyProgressUI", &This::monthlyProgressUI)
        .Required("weekStarParticles", &This::weekStarParticles)
        .Required("monthStarParticles", &This::monthStarParticles)
        .Field("starPunchDuration", &This::starPunchDuration);

static const DailyHooks::Gala* RunningGala() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  return gala && gala->running() ? gala : nullptr;
}

void This::OnCreated() {
  button_retry_less_stars->clicked.Add(this, &This::OnRetryButtonClicked);
  button_continue_less_stars->clicked.Add(this, &This::GrantCompleteReward);
  button_continue_completed->clicked.Add(this, &This::GrantCompleteReward);
  button_gala_rewards->clicked.Add(this, &This::OnGalaRewardsClicked);
}

void This::OnEnabled() {
  UpdateUIForDay();
  WordRegion::PlaySound(GeneralClip::LevelComplete);
  Manager::Instance()->OnWeeklyMonthlyRewardCollected.AddOnce(this, &This::OnRewardCollected);
  Every(0.25f, "offers", {this, &This::UpdateOffers});
  SetButtons(false);
  StartRoutine(Appear());
}

void This::OnDisabled() {
  CancelTimers();
  if (Manager* const manager = Manager::Instance())
    manager->OnWeeklyMonthlyRewardCollected.Remove(this);
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- what it shows ----

void This::UpdateUIForDay() {
  const DailyChallengeStatus& status = Manager::Instance()->Status;
  stars_ = status.lastPlayedLevel.stars;
  reward_ = DailyChallengeReward::Owed().value_or(DailyChallengeReward());
  graphic_sun->SetActive(status.playingDayMorning);
  graphic_moon->SetActive(!status.playingDayMorning);

  const bool full = RunningGala() || stars_ >= Manager::REQUIRED_STARS;
  fullStarsGroup->SetActive(full);
  lessStarsGroup->SetActive(!full);
  starsGroup->SetActive(full || Manager::dcRevamp());
  regularReward->SetActive(full || Manager::dcRevamp());
  goalsGroup->SetActive(Manager::dcRevamp());
  coinReward->SetText(ToText(reward_.coins));
  appleReward->SetText(ToText(reward_.golden));
  for (int i = 0; i < std::ssize(dcStars); ++i) dcStars[i]->SetActive(i < stars_);
  if (!full) ShowProgress();
  SetupGalaRewards();
  UpdateOffers();
  if (GoldenMultiplierManager::IsAvaialable())
    After(1, "multiplier", {this, &This::SetupGoldenMultiplierUI});
}

void This::ShowProgress() {
  const Manager& manager = *Manager::Instance();
  description->SetText(manager.Status.playingDayMorning
                           ? Localization::Localize("daily_challenge_morning_description",
                                                    "Collect more Suns to earn 3 Stars!")
                           : Localization::Localize("daily_challenge_evening_description",
                                                    "Collect more Moons to earn 3 Stars!"));
  starGroup->PlaceStars(starMoldkit, manager.StarThresholds());
  starGroup->Setup(stars_);
  const float done = manager.Status.lastPlayedLevel.progress;
  progress->SetActive(done > 0);
  Tween::Number(progress, 0, done, 0.6f, [this](float part) {
    progress->SetAnchors({0, 0}, {part, 1});
  });
}

void This::SetupGalaRewards() {
  const DailyHooks::Gala* const gala = RunningGala();
  goldenGalaReward->SetActive(gala);
  if (!gala) return;
  galaCoinAmount = gala->coinReward(stars_);
  galaAppleAmount = gala->appleReward(stars_);
  galaCoinReward->SetText(ToText(galaCoinAmount));
  galaAppleReward->SetText(ToText(galaAppleAmount));
}

// The price changes at noon and midnight, the gala's offer with a purchase.
void This::UpdateOffers() {
  const Manager& manager = *Manager::Instance();
  retryCost = manager.GetRetryCost(manager.DayPlayed(), manager.Status.playingDayMorning);
  retryUnlockAmount->SetText(ToText(retryCost));
  button_retry_less_stars->SetInteractable(ready_ && manager.IsPlayingValid());
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  goldenGalaOverlay->SetActive(gala && !gala->subscribed());
  DailyChallengeReward::OweGalaBonus(stars_);
}

// The board has paid the bonus already.
void This::SetupGoldenMultiplierUI() {
  const int bonus = GoldenMultiplierManager::Instance()->GetCurrentLevelCompleteBonus();
  if (bonus < 1) return;
  goldenMultiplierBonusApples->SetText(Format("+{0}", bonus));
  goldenMultiplierGroup->SetActive(true);
  goldenMultiplierGroup->GetBelow<CurrencyCollectAnimationInstantiator>()->PlayGain(
      bonus, {this, [this] { goldenMultiplierGroup->SetActive(false); }},
      goldenMultiplierBonusApples->object());
}

void This::SetButtons(bool interactable) {
  ready_ = interactable;
  for (Button* const button :
       {button_continue_less_stars, button_continue_completed, button_gala_rewards})
    button->SetInteractable(interactable);
  UpdateOffers();
}

// ---- its stars ----

Routine This::Appear() {
  constexpr float kPop = 0.15f;
  const float d = starPunchDuration;
  for (int i = 0; i < std::min<int>(stars_, std::ssize(dcStars)); ++i) {
    dcStars[i]->SetScale(0);
    Sequence(dcStars[i])
        .Wait(d + d * float(i) / 3 - kPop)
        .Append(Tween::Scale(dcStars[i], 1, kPop))
        .Append(Tween::PunchScale(dcStars[i], {0.2f, 0.2f}, d, 2, 0));
  }
  const float goals = Manager::dcRevamp() ? AnimateGoals() : 0;
  co_await Seconds(goals + 1);
  SetButtons(true);
}

// How long it takes.
float This::AnimateGoals() {
  const Manager& manager = *Manager::Instance();
  OnRewardCollected();
  if (!manager.Econ) return 0;
  const int gained = manager.RecentStarGained;
  AnimateGoal(*monthlyProgressUI, *monthStarParticles,
              std::min(gained, manager.Econ->RequiredMonthlyStars - manager.MonthHistory.stars));
  if (manager.PlayingCurrentWeek())
    AnimateGoal(*weeklyProgressUI, *weekStarParticles,
                std::min(gained, manager.Econ->RequiredWeeklyStars - manager.WeekHistory.stars));
  const float arrival = monthStarParticles->life + 3 * starPunchDuration;
  if (gained > 0) Tween::Delay(this, arrival, [] { PlayEventSound("DailyStar"); });
  return arrival;
}

void This::AnimateGoal(DailyChallengeProgressUI& bar, Particles& stars, int gained) {
  if (gained < 1) return;
  const float start = 3 * starPunchDuration;
  Tween::Delay(this, start,
               [&bar, &stars, gained] { stars.FlyTo(bar.giftTransform, gained, stars.life); });
  bar.TweenProgressBar(gained, start + stars.life);
}

void This::OnRewardCollected() {
  weeklyProgressUI->InitializeWeeklyProgress();
  monthlyProgressUI->InitializeMonthlyProgress();
}

// ---- going on ----

void This::GrantCompleteReward() {
  if (!ready_) return;
  SetButtons(false);
  StartRoutine(ShowRewards(DailyChallengeReward::PayOwed()));
}

Routine This::ShowRewards(std::optional<DailyChallengeReward::Bonus> bonus) {
  const Decimal coins = App::Player()->credits();
  const int golden = App::Player()->stars();
  const DailyChallengeReward::Bonus extra = bonus.value_or(DailyChallengeReward::Bonus());
  const auto source = [this](std::string_view picture) {
    return regularReward->active() ? regularReward->Find(picture)
                                   : button_continue_less_stars->object();
  };
  co_await FlyCoins(reward_.coins, coins - extra.coins, source("Coin"));
  co_await FlyGolden(reward_.golden, golden - extra.golden, source("Apple"));
  co_await PlayGalaCoinsAnim(extra.coins, coins);
  co_await PlayGalaGoldenCurrencyAnim(extra.golden, golden);
  OnGoldenCurrencyAnimFinished();
}

Routine This::PlayGalaCoinsAnim(Decimal amount, Decimal after) {
  return FlyCoins(amount, after, goldenGalaReward->Find("Coin"));
}

Routine This::PlayGalaGoldenCurrencyAnim(int amount, int after) {
  return FlyGolden(amount, after, goldenGalaReward->Find("Apple"));
}

Action This::Landing() {
  landed_ = false;
  return {this, [this] { landed_ = true; }};
}

Routine This::FlyCoins(Decimal amount, Decimal after, SceneObject* from) {
  if (amount <= 0) co_return;
  coinsAnim->OnCompleteCallback = Landing();
  coinsAnim->SetCoinStartPosition(from->worldPosition());
  coinsAnim->Play(after - amount, after);
  co_await Until([this] { return landed_; });
}

Routine This::FlyGolden(int amount, int after, SceneObject* from) {
  if (amount <= 0 || !goldenCurrencyAnimControl->Counter()) co_return;
  const Action land = Landing();
  goldenCurrencyAnimControl->OnCompleteCallback = land;
  goldenCurrencyAnimControl->Play(after - amount, after, -1, nullptr, from);
  After(2, "landed", land);
  co_await Until([this] { return landed_; });
  CancelTimer("landed");
}

void This::ShowDailyChallengePopup() {
  Manager::Instance()->LeaveChallenge();
  WGDailyChallengeV2Popup::Queue(true);
}

void This::OnGoldenCurrencyAnimFinished() {
  ShowDailyChallengePopup();
  if (auto* const events = WordGameEventsController::Instance())
    events->OnDailyChallengeRewardGranted();
  Close();
}

// ---- another try ----

void This::OnRetryButtonClicked() {
  Manager& manager = *Manager::Instance();
  if (!ready_ || !manager.IsPlayingValid()) return;
  SetButtons(false);
  CancelTimer("offers");
  Close();
  const auto comeBack = [] { MetaGame().ShowPanelryMonolith<This>(true); };
  if (App::Player()->credits() < retryCost)
    return WGStoreProxy::Open(TrackerPurchasePoints::Game_DailyChallengeRetry_OOC,
                              {.outOfCoins = true, .onClose = comeBack});

  if (auto* const tutorial = DailyChallengeTutorialManager::Instance()) tutorial->CheckHomeClick();
  manager.Choose(manager.DayPlayed(), manager.Status.playingDayMorning);
  if (manager.Play(retryCost)) return DailyChallengeReward::Forfeit();
  DailyChallengeReward::PayOwed();
  WGDailyChallengeV2Popup::Queue(false);
}

void This::OnGalaRewardsClicked() {
  const DailyHooks::Gala* const gala = DailyHooks::Get().gala();
  if (gala && gala->subscribed()) return gala->showInfo();
  WGSubscriptionManager::subEntryPoint = TrackerPurchasePoints::GT_Golden_Gala_event_popup_post_dc;
  MetaGame().ShowFlyout("WGSubscriptionPopup");
}
