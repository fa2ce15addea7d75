#include "events/balloon/WGPrizeBalloonManager.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "app/timing/TrueTime.h"
#include "common/RandomSet.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "engine/data/Clock.h"
#include "events/balloon/PrizeBalloonUIController.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>
#include <climits>

using PrizeBalloon::PayerType;

DESCRIBE(WGPrizeBalloonManager, Component) {}
static const GameManager<WGPrizeBalloonManager> manager(kWordGames, "PrizeBalloon", 80);

static WGPrizeBalloonManager* InOrdinaryLevel() {
  return WGPrizeBalloonManager::IsGameModeEligible() ? WGPrizeBalloonManager::Instance() : nullptr;
}

static const Step completed(kWordGames, FlowHooks::Get().levelCompleted, 40, [](MainController&) {
  if (auto* const balloons = InOrdinaryLevel()) balloons->OnLevelComplete();
});
static const Step facts(kWordGames, FlowHooks::Get().levelCompleteFacts, 50, [](Json& level) {
  if (const auto* const balloons = InOrdinaryLevel())
    level.Set("Prize Balloon Appearance", balloons->GetTracking_BalloonsAppearedInLevel());
});

static const PrizeBalloon::Econ& Econ() {
  return PrizeBalloonEcon::Get();
}

void WGPrizeBalloonManager::OnStart() {
  auto* const skipper = object()->Add<FrameSkipper>();
  skipper->framesToSkip = 1000;
  skipper->updateLogic = {this, &WGPrizeBalloonManager::CheckEligibility};
}

void WGPrizeBalloonManager::OnQuit() {
  progress.levelsCompletedThisSession = 0;
  progress.SaveToJSON();
}

void WGPrizeBalloonManager::OnLevelComplete() {
  progress.balloonAppearedWithinLevel = 0;
  ++progress.levelsCompletedThisSession;
  progress.SaveToJSON();
}

// ---- whether one is due ----

void WGPrizeBalloonManager::CheckEligibility() {
  ValidateProgress();
  const auto* const ads = ApplovinMaxPlugin::Instance();
  if (ads && ads->showingAd()) return;  // one of the day's few would pass unseen
  if (IsEligibleToTrigger()) ShowBalloon();
}

void WGPrizeBalloonManager::ValidateProgress() {
  if (TrueTime::MendKept(progress.lastBalloonShownTime)) progress.SaveToJSON();
  if (progress.dailyShownTimes == 0 ||
      Clock::ToLocal(progress.lastBalloonShownTime).date() >= DateTimeCheat::Today())
    return;
  progress.dailyShownTimes = 0;
  progress.SaveToJSON();
}

WGPrizeBalloonManager::Conditions WGPrizeBalloonManager::conditions() const {
  const Player& player = *App::Player();
  const auto* const windows = WGWindowManager::Instance();
  return {
      .level = GameEcon::IsEnabledAndLevelMet(player.level(), Econ().UnlockLevel),
      .today = progress.dailyShownTimes < Econ().DailyLimit,
      .coins = player.credits() < Decimal(Econ().TriggerCoinBalance),
      .levelsPlayed = progress.levelsCompletedThisSession >= Econ().MinLevelsToCompletePerSession,
      .payer = GetPayerType() != PayerType::Undefined,
      .rested = GetSecondsSinceLastBalloon() >= Econ().CooldownInSeconds,
      .anyWindow = windows && windows->HasQueuedWindows()};
}

bool WGPrizeBalloonManager::IsEligibleToTrigger() const {
  if (!SceneDictator::IsInGameScene() || !IsGameModeEligible()) return false;
  if (hack_forceToShow) return true;
  const Conditions is = conditions();
  return Econ().FeatureEnabled && is.level && is.today && is.coins && is.levelsPlayed && is.payer &&
         is.rested && !is.anyWindow;
}

bool WGPrizeBalloonManager::IsGameModeEligible() {
  return PlayingLevel::IsRegular();
}

PayerType WGPrizeBalloonManager::GetPayerType() const {
  const Player& player = *App::Player();
  if (hack_setNonPurchaser || hack_forceToShow) return PayerType::NonPayer;
  if (player.last_purchase == DateTime() && player.total_purchased == 0) return PayerType::NonPayer;
  return IsLapsedPayer() ? PayerType::LapsedPayer : PayerType::Undefined;
}

bool WGPrizeBalloonManager::IsLapsedPayer() {
  return (DateTimeCheat::UtcNow() - App::Player()->last_purchase).days() >= Econ().LapsedPayerDays;
}

int WGPrizeBalloonManager::GetSecondsSinceLastBalloon() const {
  const double seconds = (DateTimeCheat::UtcNow() - progress.lastBalloonShownTime).totalSeconds();
  return static_cast<int>(std::clamp<double>(seconds, INT_MIN, INT_MAX));
}

// ---- one balloon ----

static void OfferVideo() {
  const WordRegion* const board = WordRegion::instance();
  const auto* const windows = WGWindowManager::Instance();
  // The result of a won level comes first.
  if (board && board->solved() && windows && !windows->HasQueuedWindows())
    return WGPrizeBalloonManager::Instance()->After(0.25f, "offer", OfferVideo);
  if (auto* const offer = MetaGame().ShowNext<WGFreeHintPopup>())
    offer->InitWithTag(HeyZapAdTag::ad_seen_rewarded_video_prize_balloon,
                       "ad_seen_rewarded_video_prize_balloon", CurrencyRewardType::Coins);
}

void WGPrizeBalloonManager::ShowBalloon() {
  auto* const balloon = PrizeBalloonUIController::Instance();
  if (!balloon) return;
  MarkProgress();
  balloon->Setup(GetCoinReward(), OfferVideo);
}

void WGPrizeBalloonManager::MarkProgress() {
  PlayerProperties& player = *App::Player()->properties;
  ++player.prizeBalloonAppeared;
  player.Save(true);
  ++progress.balloonAppearedWithinLevel;
  progress.lastBalloonShownTime = DateTimeCheat::UtcNow();
  ++progress.dailyShownTimes;
  progress.SaveToJSON();
}

int WGPrizeBalloonManager::GetCoinReward() const {
  const auto chances = PrizeBalloon::CoinRewardsData.find(GetPayerType());
  if (chances == PrizeBalloon::CoinRewardsData.end()) return 0;
  RandomSet amounts;
  for (const auto& [amount, weight] : chances->second)
    amounts.add(amount, static_cast<float>(weight));
  return amounts.roll();
}

void WGPrizeBalloonManager::CollectReward(int amount) {
  PlayerProperties& player = *App::Player()->properties;
  ++player.prizeBalloonTapped;
  player.Save(true);
  Rewards::Give("credits", amount, {"Prize Balloon"});
}

// ---- for the debug panel ----

std::string WGPrizeBalloonManager::GetEligibilityInfo() const {
  const Conditions is = conditions();
  const std::string lines[] = {
      Format("Feature enabled? {0}", Econ().FeatureEnabled),
      Format("Is in the game scene? {0}", SceneDictator::IsInGameScene()),
      Format("Is in correct game mode? (not daily challenge or category mode) {0}",
             IsGameModeEligible()),
      Format("Level eligible? {0}", is.level),
      Format("Shown daily: {0}, eligible? {1}", progress.dailyShownTimes, is.today),
      Format("Credits balance eligible? {0}", is.coins),
      Format("Levels completed this session: {0}, eligible? {1}",
             progress.levelsCompletedThisSession, is.levelsPlayed),
      Format("Payer type: {0}, eligible? {1} ({2})", NameOf(GetPayerType()), is.payer,
             "Undefined Payer Type means that the payer is a purchaser but not a lapsed purchaser"),
      Format("Cooldown in seconds: {0}, eligible? {1}", GetSecondsSinceLastBalloon(), is.rested),
      Format("Any window showing? {0}", is.anyWindow),
      "",
      Format("Overall eligible? {0}", IsEligibleToTrigger())};
  std::string report;
  for (const std::string& line : lines) report += line + "\n";
  return report;
}
