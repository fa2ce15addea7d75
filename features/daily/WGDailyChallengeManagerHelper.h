#pragma once
// When the two challenges of a day are open, by the local clock: one until noon, the other until
// midnight. Weeks begin on Sunday.

#include "engine/data/DateTime.h"

#include <string>

struct WGDailyChallengeManagerHelper {
  static constexpr int MORNING_MIN_HOUR = 0, MORNING_MAX_HOUR = 12;
  static constexpr int EVENING_MIN_HOUR = 12, EVENING_MAX_HOUR = 24;

  static bool MorningChallengeAvailableNow();
  // Nothing calls this yet.
  static bool EveningChallengeAvailableNow() { return !MorningChallengeAvailableNow(); }
  static DateTime MorningBeginTime();  // Nothing calls this yet.
  static DateTime EveningBeginTime();
  static DateTime EveningEndTime();
  static DateTime OpenWindowEndTime();
  static TimeSpan GetTimeSpanToNextChallenge();
  static DateTime WeekBeginTime(DateTime of);
  static DateTime MonthBeginTime(DateTime of);

  static std::string GetLocMorningChallenge();
  static std::string GetLocEveningChallenge();
  static std::string GetLocMonth(int month);  // 1 to 12, in upper case
};
