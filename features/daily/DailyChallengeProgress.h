#pragma once
// What the device remembers of today's daily challenges: how the two went, the counters of the
// level in play, and what is being played. WGDailyChallengeManager has one of each.

#include "app/player/EventProgression.h"
#include "engine/data/Decimal.h"
#include "features/daily/DailyChallengeEconomy.h"

#include <memory>

class GameLevel;
class Paid;

struct DailyChallengeGameLevel : Progression {
  explicit DailyChallengeGameLevel(bool persistent = true) : persistent(persistent) {}

  bool persistent;                       // else it is stored only while it is paid for
  std::shared_ptr<GameLevel> gameLevel;  // none until one is prepared
  StarTier tier;                         // by which it was made
  bool isRetryLevel = false;
  bool hasStartedPreviously = false;  // and is not finished

  // ---- what is paid for is kept as it stands until it is finished, or its month ends ----
  std::string challenge;  // whose level it is; none in the tutorial
  bool isPaid = false;    // for a retry, or for a hint in it
  Decimal price;          // of them all; comes back when the month ends first
  std::vector<std::string> extraWordsFound;
  void HasCost(const Decimal& coins);
  Paid Cost() const;                      // where another device's save counts, it comes back
  void HelpHasWon(const Decimal& worth);  // so much of it doesn't come back

  // Of this month.
  static std::string ChallengeOf(int day, bool morning);
  static bool IsKept(std::string_view challenge);
  bool LoadKept();  // false: none is kept
  static void EndOtherMonths();

  // ---- score ----
  std::vector<std::string> found;  // words that earned a point
  int stars = 0;
  int points = 0;
  int progressDefinitionsIndex = 0;  // of the next star's threshold

  // ---- the sun or moon ----
  std::string currentSunMoonWord;
  bool pointerGone = false;
  int pointerWordIndex = -1, pointerLetterIndex = -1;

  // ---- for tracking; times are in seconds ----
  int largestWordStreak = 0;
  int leaguePointsEarned = 0;
  int regularHintsUsed = 0, pickerHintsUsed = 0;
  int starsSaved = 0;  // by a pet
  int timeSpent = 0;   // in all its plays
  int sessionStarsStarting = 0;
  bool challengeResumed = false;
  int challengeStartTime = 0, timerBeginCheatSeconds = 0;
  int sessionLoseFocusStartTime = 0, sessionLoseFocusTime = 0;
  bool isPaused = false;
  void ResetSessionTracking();  // a play begins
  void PauseTimer();
  void ResumeTimer();
  int GetTimeSpent();
  Json TrackingFacts(bool complete);

  void Load() override {
    if (persistent) Progression::Load();
  }
  void Save() override;    // with its level
  void Delete() override;  // but not its level
  void ResetPointer();
};

struct DailyChallengeBasicLevel : Progression {
  int stars = 0;
  bool isMorning = false;
};

// One of today's two challenges.
struct DailyChallengeSimplifiedLevel : DailyChallengeBasicLevel {
  explicit DailyChallengeSimplifiedLevel(bool morning) { isMorning = morning; }

  bool done = false;

  void Load() override;
  void Save() override;
  void Delete() override;  // what is stored of both
};

struct DailyChallengeProgress : Progression {
  DailyChallengeGameLevel currentLevel;
  DailyChallengeSimplifiedLevel morningChallenge{true}, eveningChallenge{false};

  DailyChallengeSimplifiedLevel& Challenge(bool morning) {
    return morning ? morningChallenge : eveningChallenge;
  }

  void Load() override;
  void Save() override;
  void Delete() override;
};

// The level last begun or finished.
struct DailyChallengeLastPlayedLevel : DailyChallengeBasicLevel {
  explicit DailyChallengeLastPlayedLevel(bool morning) { isMorning = morning; }
  DailyChallengeLastPlayedLevel(int day, bool isMorning, std::string levelId, int stars,
                                float progress, bool done, bool isPersistentLevel);
  // The stored one. It tells whose the stored level is, whatever else was played since.
  static DailyChallengeLastPlayedLevel Kept(bool morningIfNone);

  int day = 0;
  std::string levelId;  // the letters of its wheel
  float progress = 0;   // 0 to 1
  bool done = false;
  bool isPersistentLevel = false;  // else it is never stored, and loads nothing

  void Load() override;
  void Save() override;
};

// Stores and loads nothing while another day than today is chosen.
struct DailyChallengeStatus : Progression {
  explicit DailyChallengeStatus(bool isMorning);

  int today, thisMonth;  // as of the last rollover
  int playingMonth;
  int playingDay;  // -1 in the tutorial
  bool playingDayMorning = true;
  bool playingPersistentLevel = false;  // today's level of the open window
  int todayOnCalendar;
  DailyChallengeLastPlayedLevel lastPlayedLevel;
  double oa_date = 0;  // the day whose progress is held, in days since 30 December 1899

  void Load() override;
  void Save() override;
};
