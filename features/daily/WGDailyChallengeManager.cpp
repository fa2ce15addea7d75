// The manager's life, and the turn of windows and days.

#include "features/daily/WGDailyChallengeManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/D.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDebug.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "features/daily/DailyChallengeReward.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <cmath>

using Manager = WGDailyChallengeManager;
using Helper = WGDailyChallengeManagerHelper;

static const auto described = Describe<Manager, Component>("WGDailyChallengeManager")
                                  .Function("OnServerResponded", &Manager::OnServerResponded)
                                  .Function("OnLocalize", &Manager::OnLocalize);
static const GameManager<Manager> manager(kWordGames, "DailyChallenge", 80);

bool Manager::FeatureAvailable() {
  return MetaGame().PlayerLevel() >= DAILY_CHALLENGE_UNLOCK_LEVEL;
}

bool Manager::CurrentLanguageSupported() {
  return MetaGame().GetCurrentLanguage() == "en";
}

int Manager::Version() {
  return MetaGame().DailyChallengeVersion();
}

bool Manager::dcRevamp() {
  return MetaGame().DailyChallengeRevamped();
}

const DailyChallengeDefinition* Manager::challengeDefinition() const {
  return Econ && Econ->ChallengeDefinition ? &*Econ->ChallengeDefinition : nullptr;
}

// ---- its life ----

// Of a level whose end the player did not wait for. At the start, tracking has to be ready first.
static void PayLeftReward() {
  if (!DailyChallengeReward::Owed() || SceneDictator::IsInGameScene()) return;
  DailyChallengeReward::PayOwed();
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  NotificationCenter::DefaultCenter()->PostNotification(nullptr,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

void Manager::InitKestrelSingleton() {
  KVQDebug::Log("WGDailyChallengeManager.InitKestrelSingleton :: player id: " + App::Player()->id);
  if (!MetaGame().DailyChallengeSupported()) return;
  VazezeZudozaZuvivir::OnAppleAwarded.Add(this, &Manager::OnAppleAwarded);
  ZareRir::DeferredGameUIReadyEvent.Add(this, [] { PayLeftReward(); });
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &Manager::OnSceneLoaded);
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerResponded");
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");

  Status = DailyChallengeStatus(Helper::MorningChallengeAvailableNow());
  Status.Load();
  TodaysProgress.Load();
  Every(1, "clock", {this, &Manager::FollowTheClock});
  RequestChallengeData(false);
}

void Manager::OnSceneLoaded(SceneType type) {
  if (type != SceneType::Lobby) return;
  LeaveChallenge();
  if (ZareRir::DeferredEventHasFired()) PayLeftReward();
  FollowTheClock();
  RequestDataInLobby();
  std::exchange(inLobby_, {})();
}

void Manager::ReturnToLobby(Action then) {
  LeaveChallenge();
  inLobby_ = std::move(then);
  MetaGame().LoadScene(SceneType::Lobby, false);
}

void Manager::TellOfChange() {
  NotificationCenter::DefaultCenter()->PostNotification(this, DAILY_CHALLENGE_DATA_UPDATE);
}

// ---- the day ----

static double TodayAsNumber() {
  return (DateTimeCheat::Today() - DateTime(1899, 12, 30)).totalDays();
}

bool Manager::IsToday(int day) {
  return day == DateTimeCheat::Today().day();
}

bool Manager::IsPlayingValid() const {
  return Status.playingMonth == DateTimeCheat::Today().month();
}

bool Manager::IsDayRollover() const {
  constexpr double EPSILON = 0;  // whole days are exact
  return std::abs(Status.oa_date - TodayAsNumber()) > EPSILON;
}

bool Manager::IsChallengeDifferent() const {
  const bool morning = Helper::MorningChallengeAvailableNow();
  return DailyChallengeLastPlayedLevel::Stored(morning).isMorning != morning;
}

DailyChallengeSimplifiedLevel& Manager::OpenChallenge() {
  return TodaysProgress.Challenge(Helper::MorningChallengeAvailableNow());
}

bool Manager::IsOpenChallengeFinished() const {
  if (IsDayRollover() || IsChallengeDifferent()) return false;
  // Earlier versions of the game noted it under a key of its own.
  return DailyChallengeLastPlayedLevel::Stored(true).done ||
         Prefs::GetInt("DailyChallengeFinished") == 1;
}

// For a game that stays open over noon or midnight.
void Manager::FollowTheClock() {
  if (FeatureAvailable() && windowEnd_ != Helper::OpenWindowEndTime()) CheckAndHandleRollover();
}

void Manager::CheckAndHandleRollover() {
  if (PlayingChallenge()) return;
  windowEnd_ = Helper::OpenWindowEndTime();
  if (IsDayRollover())
    HandleDayRollover();
  else if (IsChallengeDifferent())
    HandleChallengeSwitch();
  else
    return;
  TellOfChange();
}

void Manager::HandleDayRollover() {
  Status = DailyChallengeStatus(Helper::MorningChallengeAvailableNow());
  Status.oa_date = TodayAsNumber();
  TodaysProgress = {};
  TodaysProgress.Save();
  DiscardStoredLevel();
  Status.Save();

  const DateTime today = DateTimeCheat::Today();
  if (historyDay_ < Helper::WeekBeginTime() || historyDay_ > today) WeekHistory = {};
  if (historyDay_ < Helper::MonthBeginTime() || historyDay_ > today) MonthHistory = {};
  isRequesting = false;
  RequestChallengeData(false);
}

void Manager::HandleChallengeSwitch() {
  D::LogS("WGDailyChallengeManager.HandleChallengeSwitch()");
  DiscardStoredLevel();
}

// The window that is open now begins afresh.
void Manager::DiscardStoredLevel() {
  PlayingLevel::CompleteLevel(GameplayMode::DailyChallenges);
  TodaysProgress.currentLevel = DailyChallengeGameLevel();
  TodaysProgress.currentLevel.Delete();
  Status.lastPlayedLevel = {Status.today, Helper::MorningChallengeAvailableNow(), "1", 0, 0, false,
                            true};
  Status.lastPlayedLevel.Save();
}

std::shared_ptr<GameLevel> Manager::UnfinishedLevel() {
  const std::shared_ptr<GameLevel> level = PlayingLevel::GetCurrentDailyChallengeLevel();
  return level && !level->completed ? level : nullptr;
}
