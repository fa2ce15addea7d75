#pragma once
// How far today's phrases have got, as it is stored. Dates are local.

#include "features/dailyquestion/DailyQuestionStatus.h"

class SWQQotdStatus : public DailyQuestionStatus {
 public:
  static constexpr std::string_view KEY_LAST_LPN_SETUP_TIME = "last_lpn_setup_time";
  static constexpr std::string_view LEVEL_DATA = "level_data";
  static constexpr std::string_view KEY_PROGRESS = "qotd_prog";

  DateTime LastLPNSetupTime;  // the day on which the reminder was set
  int qotdProgress = 0;       // phrases that are over
  std::string savedLevelData;
};
