#pragma once
// Asks the player to tell friends about the game. Friend invites show it from time to time, paced
// by the two values kept here.

#include "engine/scene/Component.h"

#include <string>
#include <string_view>

class WGRecommendPopup : public Component {
 public:
  static constexpr std::string_view RF_SHOWN_TIMES_KEY = "rf_shown";
  static constexpr std::string_view RF_LAST_SHOWN_DATE_KEY = "rf_lastShown";
  static constexpr int DEFAULT_RF_SHOWN_TIMES = -1;

  // In this round: one less than it was shown.
  static int ShownTimes();
  static void SetShownTimes(int times);
  // UTC, "2024-05-06"; empty: never.
  static std::string LastShownDate();
  static void SetLastShownDate(std::string_view date);

  static void ResetRFLogic();  // a new round begins
};
