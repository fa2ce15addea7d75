#pragma once
// Today's two challenges: which one is open, how they went, and what of them is over at noon and at
// midnight. That is followed each second, but not while one is being played: it counts for the day
// on which it was chosen.

#include "features/daily/DailyChallengeProgress.h"
#include "features/daily/DailyChallengeStars.h"

class DailyChallengeDay : public DailyChallengeStars {
 public:
  static constexpr int REQUIRED_STARS = 3;  // of a perfect challenge

  DailyChallengeStatus Status{true};
  DailyChallengeProgress TodaysProgress;
  bool PlayingMorning = false, PlayingEvening = false;

  // Challenges are named by their day of this month, and by morning or evening.
  static bool IsToday(int day);
  static bool IsOpenNow(int day, bool morning);
  // Nothing calls this yet.
  bool IsPlayingTodaysLevel() const { return IsToday(Status.playingDay); }
  bool IsPlayingValid() const;  // the month has not turned since the challenge was chosen
  bool PlayingCurrentWeek() const;
  int DayPlayed() const;  // of the month, also in the tutorial

  bool IsDayRollover() const;
  bool IsChallengeDifferent() const;
  void CheckAndHandleRollover() override;
  DailyChallengeSimplifiedLevel& OpenChallenge();
  bool IsOpenChallengeFinished() const;  // playing it again costs coins
  int GetMatchingDayDistance() const;  // to the latest day that is not perfect: -1, -2 ...; 0: none
  // Nothing calls these yet.
  bool IsMorningChallengePerfectCompletion() const {
    return TodaysProgress.morningChallenge.stars >= REQUIRED_STARS;
  }
  bool IsEveningChallengePerfectCompletion() const {
    return TodaysProgress.eveningChallenge.stars >= REQUIRED_STARS;
  }

 protected:
  void BeginDay();
  void FollowTheClock();
  void UpdateMonthHistory(const DailyChallengeGameLevel& finished);
  void DiscardStoredLevel();
  static std::shared_ptr<GameLevel> UnfinishedLevel();

 private:
  void HandleDayRollover();
  void HandleChallengeSwitch();
  bool UpdateDataFromServer(const Json& reply) override;
  void MergeToday();

  DateTime windowEnd_;  // of the window for which the day was last looked at
};
