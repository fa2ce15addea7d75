#pragma once
// Owns the daily challenge: two generated levels a day, each scored with up to three stars. It
// keeps the day's state, exchanges the history with the server, prepares and ends plays, and books
// stars, gifts and zoo tiles. Lobby, calendar and level read it; README.md has the whole road.
//
// The "persistent" level is today's of the open window: it is stored, and can be left and resumed.
// Any other is "missed" and costs coins. Whatever was paid for outlasts its window, and can be
// resumed until the month ends.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "features/daily/DailyChallengeHistory.h"
#include "features/daily/DailyChallengeProgress.h"
#include "words/levels/GameplayMode.h"

class Scene;
struct ZooTile;
enum class GiftRewardSource;

class WGDailyChallengeManager : public KestrelSingleton<WGDailyChallengeManager> {
 public:
  static constexpr std::string_view DAILY_CHALLENGE_DATA_UPDATE = "OnDailyChallengeDataUpdate";
  static constexpr int REQUIRED_STARS = 3;  // of a perfect challenge
  static constexpr int DAILY_CHALLENGE_UNLOCK_LEVEL = 6;
  using Tiles = std::vector<const ZooTile*>;

  static bool FeatureAvailable();
  static bool CurrentLanguageSupported();
  static int Version();
  static bool dcRevamp();  // with goals and gifts for week and month

  DailyChallengeStatus Status{true};
  std::optional<DailyChallengeEconomy> Econ;  // none until the server has answered
  const DailyChallengeDefinition* challengeDefinition() const;  // its rules, or none
  DailyChallengeProgress TodaysProgress;
  DailyChallenge_MonthHistory MonthHistory;
  DailyChallenge_WeekHistory WeekHistory;  // only when revamped

  // ---- the server (WGDailyChallengeManagerServer.cpp) ----
  bool IsDataReady = false;  // since the player last came into the lobby
  // Each caller is answered once: with the outcome of the request under way, if there is one, and
  // with false when offline or when this visit of the lobby has its data already.
  void RequestServerUpdate(Callback<void(bool)> callback = {});
  void UnregisterRequestCallback(const Callback<void(bool)>& callback);  // Nothing calls this yet.
  void RequestChallengeData(bool firstTimeNewIdRequest);
  void RequestDataInLobby();
  void UpdateToSever(const Json& parameters);
  void OnPutResponse(const Json& reply);

  // ---- the day ----
  static bool IsToday(int day);
  // Nothing calls this yet.
  bool IsPlayingTodaysLevel() const { return IsToday(Status.playingDay); }
  bool IsPlayingValid() const;  // the month has not turned since the challenge was chosen
  bool IsDayRollover() const;
  bool IsChallengeDifferent() const;
  void CheckAndHandleRollover();  // waits while a challenge is being played
  DailyChallengeSimplifiedLevel& OpenChallenge();
  bool IsOpenChallengeFinished() const;  // playing it again costs coins
  static void NoteFinished(int day, bool morning);

  // ---- a play (WGDailyChallengeManagerPlay.cpp) ----
  bool PlayingMorning = false, PlayingEvening = false;
  static bool PlayingChallenge();
  void SetPlayingChallenge(bool playing);
  static void KeepPaidLevel(const Decimal& price);  // of help in it; if a challenge is played
  DateTime LastPlayedDailyChallenge() const;        // the earliest time: never
  void SetLastPlayedDailyChallenge(DateTime time);

  // Challenges are named by their day of this month, and by morning or evening.
  static bool IsOpenNow(int day, bool morning);
  Decimal GetRetryCost(int day, bool morning) const;
  void Choose(int day, bool morning);
  // Starts the chosen one; a retry is paid once its level stands. False, with nothing charged, when
  // the player is short of coins, a scene is loading or no level can be made, which it tells.
  bool Play(const std::optional<Decimal>& retryPrice = {});
  void LeaveChallenge();                 // unfinished or not; the scene stays
  void ReturnToLobby(Action then = {});  // `then` runs there
  static void ShowUnavailable();
  void OnSceneChanged(Scene* current, Scene* next);
  void OnChallengeCompleted();

  DailyChallengeGameLevel& CurrentLevel();
  bool CurrentChallengeComplete();
  int DayPlayed() const;  // of the month, also in the tutorial
  bool IsTooltipReadyToShow() const;
  void OnStarsSaved();  // Nothing calls this yet.
  std::string GetLevelForTracking();
  static std::string GetStageForTracking();

  // ---- stars and gifts (WGDailyChallengeManagerStars.cpp) ----
  Event<int> OnStarsEarned;  // how many the level has now
  Event<> OnMissedPoint, OnZooTileEarned, OnWeeklyMonthlyRewardCollected;
  int RecentStarGained = 0;  // beyond the day's best, by the level finished last

  void OnPointsGained(std::string_view word);
  float GetProgressPercentage();  // 0 to 1
  float GetNextProgressTarget();
  void HandleStarProgress();
  const std::vector<int>& StarThresholds() const;
  int GetGoldenAppleReward();
  bool IsMorningChallengePerfectCompletion() const;  // Nothing calls this yet.
  bool IsEveningChallengePerfectCompletion() const;  // Nothing calls this yet.
  int GetMatchingDayDistance() const;  // to the latest day that is not perfect: -1, -2 ...; 0: none

  bool PlayingCurrentWeek() const;
  // Whether the gift is still there, however far its goal is.
  bool IsWeekRewardAvailable() const;
  bool IsMonthRewardAvailable() const;
  void CollectWeeklyReward();
  void CollectMonthlyReward();

  // ---- zoo tiles (WGDailyChallengeManagerStars.cpp) ----
  std::string GetMonthTileName() const;  // empty once all are owned
  int MonthTileStars() const;
  Tiles ZooTileCollection() const;  // by name
  const Tiles& GetLifetimeMonthlyZootiles() const { return monthZooTileCollection; }
  static const ZooTile* GetNextLifetimeTile();

  // ---- for the debug page (WGDailyChallengeManagerDebug.cpp) ----
  bool HackDateTime = false;  // the server goes by the shifted clock
  void Hack_ResetMonthTileOnServer();
  void Hack_FillStars(int days);
  void Hack_ResetDailyChallenge();
  void Hack_ResetLastPlayedTime();
  void Hack_MonthTileCollection();
  void Hack_CompleteMonthStars();
  void Hack_CompleteWeekStars();
  std::string Hack_GetLevelInfo();
  std::string Hack_GetTileInfo() const;

  void OnServerResponded() { RequestChallengeData(false); }
  void OnLocalize();
  void OnPause(bool paused) override { SetAway(paused); }
  void OnFocus(bool focused) override { SetAway(!focused); }
  void OnQuit() override;

 private:
  void InitKestrelSingleton() override;
  // The same names on the device and on the server.
  static constexpr std::string_view kWeekGift = "last_weekly_collected";
  static constexpr std::string_view kMonthGift = "last_monthly_collected";
  static constexpr std::string_view kWon = "dc_won";

  void OnSceneLoaded(SceneType type);
  void FollowTheClock();
  void HandleDayRollover();
  void HandleChallengeSwitch();
  void DiscardStoredLevel();
  static std::shared_ptr<GameLevel> UnfinishedLevel();
  void TellOfChange();

  bool JustAnswered() const;
  void DoRequest();
  Routine WaitForPlayerId();
  void OnDailyChallengeRequest(const Json& reply, bool outdated);
  void AnswerCallers(bool success);
  bool UpdateDataFromServer(const Json& reply);
  void ParseMonthProgress(const Json& data);
  void ParseWeekProgress(const Json& data);
  void ParseMonthZooTileCollection(const Json& data);
  void AddUnsentUpdates();
  void AddWhatServerLacks();
  void KeepWon() const;
  void MergeToday();

  void CheckChallengeRollover();
  bool GetLevel(GameplayMode mode);
  std::shared_ptr<GameLevel> GenerateOrLoadLevel(std::string_view levelName, GameplayMode mode);
  std::shared_ptr<GameLevel> GenerateLevel();
  bool RunLevelGenerationPrep();
  void ResetProgress();
  void ResetSessionTracking();
  void NoteLastPlayed(bool done, bool persistent);
  void EndUnfinishedPlay();
  void SavePersistentProgress();
  void HandleLevelCompletion();
  void SetAway(bool away);
  void PauseTimer();
  void ResumeTimer();
  int GetTimeSpent();
  void OnAppleAwarded(int amount);
  void TrackChallengeProgress();
  void TrackChallengeComplete();
  void TrackChallenge(bool complete);

  void UpdateMonthHistory();
  int Book(int day, bool morning, int stars);
  void OwnMonthTile(std::string_view name);
  static DateTime GiftCollected(std::string_view gift);
  static DateTime lastWeekRewardCollected() { return GiftCollected(kWeekGift); }
  static DateTime lastMonthRewardCollected() { return GiftCollected(kMonthGift); }
  static void NoteGiftCollected(std::string_view gift, DateTime time);
  void OpenGift(GiftRewardSource source, std::string_view gift);
  bool WeekGiftWaits() const;
  bool MonthGiftWaits() const;
  void KeepGifts() const;
  static std::string KeptGiftId(std::string_view gift, DateTime time);

  Tiles monthZooTileCollection;
  DailyChallengeGameLevel missedChallengeLevel{false};
  DateTime historyDay_;  // of whose month and week the histories are
  DateTime windowEnd_;   // of the window for which the day state was last looked at
  Action inLobby_;
  bool playOpen_ = false;  // from Play until the level is finished or left
  bool away_ = false;

  bool isRequesting = false;  // the data is on its way, or held for this visit of the lobby
  bool isRunningDelayedRequest = false;
  bool getUnderWay_ = false;
  int updatesTaken_ = 0;
  std::vector<Callback<void(bool)>> requestCallbacks;
  DateTime lastRequestSuccessTime;
  int lastKnownCheatSeconds = 0;
};
