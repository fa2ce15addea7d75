#pragma once
// What a finished daily level pays. It is noted on the device when the level ends and paid when the
// player goes on, so a game that is killed in between pays it at its next start.

#include "engine/data/Decimal.h"

#include <optional>
#include <string_view>

struct DailyChallengeReward {
  static constexpr std::string_view FREE_COINS_SOURCE = "Daily Challenge";

  Decimal coins;
  int golden = 0;
  // What the golden gala adds for a subscriber.
  struct Bonus {
    Decimal coins;
    int golden = 0;
  };

  void Owe() const;
  static void OweGalaBonus();  // on top of that, once, and only to a subscriber
  static std::optional<DailyChallengeReward> Owed();
  static std::optional<Bonus> PayOwed();  // nothing when none is; tells the gala's share
  static void PayLeft();  // of a level whose end the player did not wait for, in the lobby
};
