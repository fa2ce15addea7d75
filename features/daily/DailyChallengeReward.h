#pragma once
// What a finished daily level pays: won as the level ends, and given when the player goes on.

#include "engine/data/Decimal.h"

#include <string_view>

struct DailyChallengeReward {
  static constexpr std::string_view FREE_COINS_SOURCE = "Daily Challenge";

  Decimal coins;
  int golden = 0;

  // One level that lies on several of his devices is won once, but for each try that is paid for.
  void Owe(std::string_view level = {}) const;
  static void OweGalaBonus();             // on top of that, once, and only to a subscriber
  static DailyChallengeReward Owed();     // without the gala's share
  static DailyChallengeReward PayOwed();  // tells the gala's share
};
