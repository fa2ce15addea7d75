#pragma once
// The odds of the slot machine: every picture that the three reels can show, with its weight. A
// draw takes two random numbers however long the table is (the alias method).

#include "games/restaurant/odds/LDQSymbol.h"

#include <vector>

class StableRandom;

namespace Larderlux {

// Three reel codes in one number, three bits each.
struct ReelCodes {
  static constexpr int COIN = 1, BAG = 2, ATTACK = 3, RAID = 4, SHIELD = 5, SPIN = 6,
                       EVENTSYMBOL = 7;
  static constexpr int SHIFTREEL2 = 3, SHIFTREEL3 = 6;
  static constexpr int REEL1 = 7, REEL2 = REEL1 << SHIFTREEL2, REEL3 = REEL1 << SHIFTREEL3;

  static constexpr int Pack(int reel1, int reel2, int reel3) {
    return reel1 | reel2 << SHIFTREEL2 | reel3 << SHIFTREEL3;
  }
  static constexpr int CodeOf(int packed, int reel) { return packed >> reel * SHIFTREEL2 & REEL1; }
};

class OutcomeTable {
 public:
  enum class Id { Default, AttackMadness, RaidMadness, HotNSpicyDefault, HotNSpicyAlternate };

  struct Result {
    Result(int reel1, int reel2, int reel3, int weight, LDQPayout payout, bool anticipateReel3)
        : reelsPacked(ReelCodes::Pack(reel1, reel2, reel3)),
          weight(weight),
          payout(payout),
          anticipateReel3(anticipateReel3) {}

    int reelsPacked;
    int weight;
    LDQPayout payout;
    bool anticipateReel3;  // two attacks or two raids lead
  };

  static const OutcomeTable& Of(Id id);  // the default one for a number that names none
  explicit OutcomeTable(std::vector<Result> results);

  int Draw(StableRandom& dice) const;  // an index into the rows

  std::vector<Result> rows;
  // A draw picks a row, and keeps it with that probability; else it takes the row's alias.
  std::vector<double> probability;
  std::vector<int> alias;
};

}  // namespace Larderlux

ENUM_NAMES(Larderlux::OutcomeTable::Id, Default, AttackMadness, RaidMadness, HotNSpicyDefault,
           HotNSpicyAlternate)
