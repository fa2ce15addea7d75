#pragma once
// The bets that can be placed, and from which balance and restaurant on.

#include <array>

namespace Larderlux {

struct BetLadder {
  static constexpr int kRungs = 12;
  using Rungs = std::array<int, kRungs>;
  static constexpr Rungs betOptions{1, 2, 3, 5, 10, 20, 40, 80, 100, 200, 500, 1000};
  static constexpr Rungs spinBalanceThresholds{0,   0,    0,    51,   150,   250,
                                               500, 1000, 2500, 5000, 10000, 20000};
  static constexpr Rungs betUnlockLevel{0, 3, 3, 10, 15, 20, 25, 30, 35, 40, 45, 50};

  static constexpr bool IsUsable(int rung, int level, int spins) {
    return rung < kRungs && level >= betUnlockLevel[rung] && spins >= spinBalanceThresholds[rung];
  }
  // The highest usable rung that the balance pays for and that bets `most` or less; else the first.
  static constexpr int HighestRung(int level, int spins, int most) {
    int rung = 0;
    while (IsUsable(rung + 1, level, spins) && betOptions[rung + 1] <= most &&
           betOptions[rung + 1] <= spins)
      ++rung;
    return rung;
  }
};

}  // namespace Larderlux
