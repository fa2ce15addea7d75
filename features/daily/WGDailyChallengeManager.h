#pragma once
// Leads through the daily challenge, two generated levels a day: from the choice of one to the end
// of its level. What it builds on can be read alone, from below: DailyChallengeSync speaks with the
// server, DailyChallengeStars counts, DailyChallengeDay knows the day.
//
// The "persistent" level is today's of the open window: it is stored, and can be left and resumed.
// Any other is "missed" and costs coins. Whatever was paid for outlasts its window, and can be
// resumed until the month ends.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "features/daily/DailyChallengeDay.h"
#include "words/levels/GameplayMode.h"

class Scene;
enum class LoadKind;

class WGDailyChallengeManager : public KestrelSingleton<WGDailyChallengeManager>,
                                public DailyChallengeDay {
 public:
  static bool CurrentLanguageSupported();
  static bool PlayingChallenge();
  void SetPlayingChallenge(bool playing);
  static void KeepPaidLevel(const Decimal& price);  // of help in it; if a challenge is played
  DateTime LastPlayedDailyChallenge() const;        // the earliest time: never
  void SetLastPlayedDailyChallenge(DateTime time);

  // ---- a play ----
  Decimal GetRetryCost(int day, bool morning) const;
  void Choose(int day, bool morning);
  // Starts the chosen one; a retry is paid once its level stands. False, with nothing charged, when
  // the player is short of coins, a scene is loading or no level can be made, which it tells.
  bool Play(const std::optional<Decimal>& retryPrice = {});
  void LeaveChallenge();                 // unfinished or not; the scene stays
  void ReturnToLobby(Action then = {});  // `then` runs there
  static void ShowUnavailable();
  void OnAnotherScene(Scene*, LoadKind kind);
  void OnChallengeCompleted();

  // ---- its level ----
  Event<int> OnStarsEarned;  // how many it has now
  Event<> OnMissedPoint;

  DailyChallengeGameLevel& CurrentLevel();
  const DailyChallengeDefinition* challengeDefinition() const;  // its rules, or none
  const std::vector<int>& StarThresholds() const;
  void OnPointsGained(std::string_view word);
  float GetProgressPercentage();  // 0 to 1
  float GetNextProgressTarget();
  void HandleStarProgress();
  int GetGoldenAppleReward();
  bool CurrentChallengeComplete();
  bool IsTooltipReadyToShow() const;
  void OnStarsSaved();  // Nothing calls this yet.
  std::string GetLevelForTracking();

  // ---- for the debug page ----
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
  Component& self() override { return *this; }
  void OnSceneLoaded(SceneType type);

  bool GetLevel(GameplayMode mode);
  std::shared_ptr<GameLevel> GenerateOrLoadLevel(const std::string& name);
  void ResetProgress();
  void NoteLastPlayed(bool done, bool persistent);
  void EndUnfinishedPlay();
  void HandleLevelCompletion();
  void SetAway(bool away);
  void OnAppleAwarded(int amount);
  void TrackChallengeComplete();
  void TrackChallenge(bool complete);
  void AddPerfectDays(int days, const Json& update);

  DailyChallengeGameLevel missedChallengeLevel{false};
  Action inLobby_;
  bool playOpen_ = false;  // from Play until the level is finished or left
};
