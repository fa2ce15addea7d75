#pragma once
// The best stars of each day of this month and this week: of what the server and the save tell, the
// better. They are rebuilt from each answer and raised when a level is finished.

#include <map>
#include <string>

class Json;

struct DailyChallenge_DayProgress {
  int stars_m = 0, stars_e = 0;

  int of(bool morning) const { return morning ? stars_m : stars_e; }
};

struct DailyChallengeHistory {
  int stars = 0;  // of all days
  std::map<std::string, DailyChallenge_DayProgress> progress;

  DailyChallenge_DayProgress Day(int day) const;
  int Raise(int day, bool morning, int toStars);  // how many that adds
  void Read(const Json& days);                    // in place of what it held
};

// Days count from 0, Sunday.
struct DailyChallenge_WeekHistory : DailyChallengeHistory {};

// Days count from 1.
struct DailyChallenge_MonthHistory : DailyChallengeHistory {
  std::string tile;  // the zoo tile to be won in it
};
