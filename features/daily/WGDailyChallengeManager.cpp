// The manager's life, and the turn of windows and days.

#include "features/daily/WGDailyChallengeManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SettledIds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/D.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDebug.h"
#include "app/timing/TrueTime.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <cmath>

DESCRIBE(WGDailyChallengeManager, Component) {
  FUNCTIONS(OnServerResponded, OnLocalize);
}
static const GameManager<WGDailyChallengeManager> manager(kWordGames, "DailyChallenge", 80);

bool WGDailyChallengeManager::FeatureAvailable() {
  return MetaGame().PlayerLevel() >= DAILY_CHALLENGE_UNLOCK_LEVEL;
}

bool WGDailyChallengeManager::CurrentLanguageSupported() {
  return MetaGame().GetCurrentLanguage() == "en";
}

int WGDailyChallengeManager::Version() {
  return MetaGame().DailyChallengeVersion();
}

bool WGDailyChallengeManager::dcRevamp() {
  return MetaGame().DailyChallengeRevamped();
}

const DailyChallengeDefinition* WGDailyChallengeManager::challengeDefinition() const {
  return Econ && Econ->ChallengeDefinition ? &*Econ->ChallengeDefinition : nullptr;
}

// ---- its life ----

void WGDailyChallengeManager::InitKestrelSingleton() {
  KVQDebug::Log("WGDailyChallengeManager.InitKestrelSingleton :: player id: " + App::Player()->id);
  if (!MetaGame().DailyChallengeSupported()) return;
  VazezeZudozaZuvivir::OnAppleAwarded.Add(this, &WGDailyChallengeManager::OnAppleAwarded);
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &WGDailyChallengeManager::OnSceneLoaded);
  NotificationCenter::DefaultCenter()->AddObserver(this, {"OnServerResponded", "OnLocalize"});

  Status = DailyChallengeStatus(WGDailyChallengeManagerHelper::MorningChallengeAvailableNow());
  Status.Load();
  TodaysProgress.Load();
  Every(1, "clock", {this, &WGDailyChallengeManager::FollowTheClock});
  RequestChallengeData(false);
}

void WGDailyChallengeManager::OnSceneLoaded(SceneType type) {
  if (type != SceneType::Lobby) return;
  LeaveChallenge();
  FollowTheClock();
  RequestDataInLobby();
  std::exchange(inLobby_, {})();
}

void WGDailyChallengeManager::ReturnToLobby(Action then) {
  LeaveChallenge();
  inLobby_ = std::move(then);
  MetaGame().LoadScene(SceneType::Lobby, false);
}

void WGDailyChallengeManager::TellOfChange() {
  NotificationCenter::DefaultCenter()->PostNotification(this, DAILY_CHALLENGE_DATA_UPDATE);
}

// ---- the day ----

// By name, as all else about a day goes when the date changes: in another time zone and back, it is
// the same day twice.
static const SettledIds finishedChallenges("dc_finished", 10);

static std::string TodaysChallenge(bool morning) {
  return DailyChallengeGameLevel::ChallengeOf(DateTimeCheat::Today().day(), morning);
}

void WGDailyChallengeManager::NoteFinished(int day, bool morning) {
  finishedChallenges.Add(DailyChallengeGameLevel::ChallengeOf(day, morning));
}

static double TodayAsNumber() {
  return (DateTimeCheat::Today() - DateTime(1899, 12, 30)).totalDays();
}

bool WGDailyChallengeManager::IsToday(int day) {
  return day == DateTimeCheat::Today().day();
}

bool WGDailyChallengeManager::IsPlayingValid() const {
  return Status.playingMonth == DateTimeCheat::Today().month();
}

bool WGDailyChallengeManager::IsDayRollover() const {
  constexpr double EPSILON = 0;  // whole days are exact
  return std::abs(Status.oa_date - TodayAsNumber()) > EPSILON;
}

bool WGDailyChallengeManager::IsChallengeDifferent() const {
  const bool morning = WGDailyChallengeManagerHelper::MorningChallengeAvailableNow();
  return DailyChallengeLastPlayedLevel::Stored(morning).isMorning != morning;
}

DailyChallengeSimplifiedLevel& WGDailyChallengeManager::OpenChallenge() {
  return TodaysProgress.Challenge(WGDailyChallengeManagerHelper::MorningChallengeAvailableNow());
}

bool WGDailyChallengeManager::IsOpenChallengeFinished() const {
  if (finishedChallenges.Has(
          TodaysChallenge(WGDailyChallengeManagerHelper::MorningChallengeAvailableNow())))
    return true;
  if (IsDayRollover() || IsChallengeDifferent()) return false;
  // Until 1.0.0 it may stand under a key of its own.
  return DailyChallengeLastPlayedLevel::Stored(true).done ||
         Prefs::GetInt("DailyChallengeFinished") == 1;
}

// For a game that stays open over noon or midnight.
void WGDailyChallengeManager::FollowTheClock() {
  if (FeatureAvailable() && windowEnd_ != WGDailyChallengeManagerHelper::OpenWindowEndTime())
    CheckAndHandleRollover();
}

void WGDailyChallengeManager::CheckAndHandleRollover() {
  if (PlayingChallenge() || !TrueTime::IsKnown()) return;
  windowEnd_ = WGDailyChallengeManagerHelper::OpenWindowEndTime();
  if (IsDayRollover())
    HandleDayRollover();
  else if (IsChallengeDifferent())
    HandleChallengeSwitch();
  else
    return;
  TellOfChange();
}

void WGDailyChallengeManager::HandleDayRollover() {
  DailyChallengeGameLevel::EndOtherMonths();
  Status = DailyChallengeStatus(WGDailyChallengeManagerHelper::MorningChallengeAvailableNow());
  Status.oa_date = TodayAsNumber();
  TodaysProgress = {};
  for (const bool morning : {true, false})
    TodaysProgress.Challenge(morning).done = finishedChallenges.Has(TodaysChallenge(morning));
  TodaysProgress.Save();
  DiscardStoredLevel();
  Status.Save();

  const DateTime today = DateTimeCheat::Today();
  if (historyDay_ < WGDailyChallengeManagerHelper::WeekBeginTime() || historyDay_ > today)
    WeekHistory = {};
  if (historyDay_ < WGDailyChallengeManagerHelper::MonthBeginTime() || historyDay_ > today)
    MonthHistory = {};
  isRequesting = false;
  RequestChallengeData(false);
}

void WGDailyChallengeManager::HandleChallengeSwitch() {
  D::LogS("WGDailyChallengeManager.HandleChallengeSwitch()");
  DiscardStoredLevel();
}

// The window that is open now begins afresh.
void WGDailyChallengeManager::DiscardStoredLevel() {
  PlayingLevel::CompleteLevel(GameplayMode::DailyChallenges);
  TodaysProgress.currentLevel = DailyChallengeGameLevel();
  TodaysProgress.currentLevel.Delete();
  Status.lastPlayedLevel = {
      Status.today, WGDailyChallengeManagerHelper::MorningChallengeAvailableNow(), "1", 0, 0, false,
      true};
  Status.lastPlayedLevel.Save();
}

std::shared_ptr<GameLevel> WGDailyChallengeManager::UnfinishedLevel() {
  const std::shared_ptr<GameLevel> level = PlayingLevel::GetCurrentDailyChallengeLevel();
  return level && !level->completed ? level : nullptr;
}
