/*
 * Expands two compact weight lists into the five odds tables of the slot machine and draws
 * pictures from them. Make turns a list into one Result for each picture that can show, with the
 * payout that PayoutOf reads off the three codes. The constructor spreads the weights over
 * probability and alias, which run parallel to rows, so rows must not change afterwards. Of builds
 * the tables on its first call and shares them as constants.
 */
#include "games/restaurant/odds/OutcomeTable.h"

#include "engine/data/Random.h"

#include <initializer_list>

namespace Larderlux {
namespace {

using Rows = std::vector<OutcomeTable::Result>;

// The weights of two leading reels with each symbol on the third; 0: never shown.
struct Weights {
  int reel1, reel2;
  // The weight for code k stands at k - 1. A list of six values leaves the seventh at zero, so the
  // everyday list never puts the event symbol on the third reel.
  int byReel3[7];
};

// A weight counts against the sum of the whole table, not of its own line, so changing one number
// shifts the odds of every picture. A pair without a line never leads. No picture mixes coins with
// bags, and PayoutOf relies on that.
constexpr Weights kEveryday[] = {
    {ReelCodes::COIN, ReelCodes::COIN, {23520, 0, 1470, 1470, 1470, 1470}},
    {ReelCodes::COIN, ReelCodes::ATTACK, {2940, 0, 980, 490, 245, 245}},
    {ReelCodes::COIN, ReelCodes::RAID, {2940, 0, 490, 980, 245, 245}},
    {ReelCodes::COIN, ReelCodes::SHIELD, {2940, 0, 490, 245, 980, 245}},
    {ReelCodes::COIN, ReelCodes::SPIN, {2940, 0, 490, 245, 245, 980}},
    {ReelCodes::BAG, ReelCodes::BAG, {0, 23520, 1470, 1470, 1470, 1470}},
    {ReelCodes::BAG, ReelCodes::ATTACK, {0, 2940, 980, 490, 245, 245}},
    {ReelCodes::BAG, ReelCodes::RAID, {0, 2940, 490, 980, 245, 245}},
    {ReelCodes::BAG, ReelCodes::SHIELD, {0, 2940, 490, 245, 980, 245}},
    {ReelCodes::BAG, ReelCodes::SPIN, {0, 2940, 490, 245, 245, 980}},
    {ReelCodes::ATTACK, ReelCodes::COIN, {1080, 0, 180, 180, 180, 180}},
    {ReelCodes::ATTACK, ReelCodes::BAG, {0, 1080, 180, 180, 180, 180}},
    {ReelCodes::ATTACK, ReelCodes::ATTACK, {864, 864, 17280, 864, 864, 864}},
    {ReelCodes::ATTACK, ReelCodes::RAID, {1440, 1440, 180, 180, 180, 180}},
    {ReelCodes::ATTACK, ReelCodes::SHIELD, {1440, 1440, 180, 180, 180, 180}},
    {ReelCodes::ATTACK, ReelCodes::SPIN, {1440, 1440, 180, 180, 180, 180}},
    {ReelCodes::RAID, ReelCodes::COIN, {1080, 0, 180, 180, 180, 180}},
    {ReelCodes::RAID, ReelCodes::BAG, {0, 1080, 180, 180, 180, 180}},
    {ReelCodes::RAID, ReelCodes::ATTACK, {1440, 1440, 180, 180, 180, 180}},
    {ReelCodes::RAID, ReelCodes::RAID, {864, 864, 864, 17280, 864, 864}},
    {ReelCodes::RAID, ReelCodes::SHIELD, {1440, 1440, 180, 180, 180, 180}},
    {ReelCodes::RAID, ReelCodes::SPIN, {1440, 1440, 180, 180, 180, 180}},
    {ReelCodes::SHIELD, ReelCodes::SHIELD, {400, 400, 400, 400, 18000, 400}},
    {ReelCodes::SPIN, ReelCodes::COIN, {1200, 0, 200, 200, 200, 200}},
    {ReelCodes::SPIN, ReelCodes::BAG, {0, 1200, 200, 200, 200, 200}},
    {ReelCodes::SPIN, ReelCodes::ATTACK, {184, 184, 8, 8, 8, 8}},
    {ReelCodes::SPIN, ReelCodes::RAID, {138, 138, 6, 6, 6, 6}},
    {ReelCodes::SPIN, ReelCodes::SHIELD, {138, 138, 6, 6, 6, 6}},
    {ReelCodes::SPIN, ReelCodes::SPIN, {850, 850, 100, 100, 100, 3000}},
};

// The event symbol can take any reel here. Coins and bags stay apart in this list too.
constexpr Weights kWithEventSymbol[] = {
    {ReelCodes::COIN, ReelCodes::COIN, {40320, 0, 1344, 1344, 1344, 1344, 1344}},
    {ReelCodes::COIN, ReelCodes::ATTACK, {1024, 0, 512, 256, 128, 128, 128}},
    {ReelCodes::COIN, ReelCodes::RAID, {2560, 0, 256, 512, 76, 76, 76}},
    {ReelCodes::COIN, ReelCodes::SHIELD, {1024, 0, 256, 77, 512, 77, 77}},
    {ReelCodes::COIN, ReelCodes::SPIN, {1024, 0, 256, 77, 77, 256, 77}},
    {ReelCodes::COIN, ReelCodes::EVENTSYMBOL, {1024, 0, 256, 77, 77, 77, 256}},
    {ReelCodes::BAG, ReelCodes::BAG, {0, 40320, 1344, 1344, 1344, 1344, 1344}},
    {ReelCodes::BAG, ReelCodes::ATTACK, {0, 1024, 512, 256, 128, 128, 128}},
    {ReelCodes::BAG, ReelCodes::RAID, {0, 1024, 256, 512, 77, 77, 77}},
    {ReelCodes::BAG, ReelCodes::SHIELD, {0, 1024, 256, 77, 512, 77, 77}},
    {ReelCodes::BAG, ReelCodes::SPIN, {0, 1024, 256, 77, 77, 256, 77}},
    {ReelCodes::BAG, ReelCodes::EVENTSYMBOL, {0, 1024, 256, 77, 77, 77, 256}},
    {ReelCodes::ATTACK, ReelCodes::COIN, {4200, 0, 525, 525, 525, 525, 525}},
    {ReelCodes::ATTACK, ReelCodes::BAG, {0, 4200, 525, 525, 525, 525, 525}},
    {ReelCodes::ATTACK, ReelCodes::ATTACK, {2450, 2450, 36750, 2450, 2450, 2450, 2450}},
    {ReelCodes::ATTACK, ReelCodes::RAID, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::ATTACK, ReelCodes::SHIELD, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::ATTACK, ReelCodes::SPIN, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::ATTACK, ReelCodes::EVENTSYMBOL, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::RAID, ReelCodes::COIN, {4200, 0, 525, 525, 525, 525, 525}},
    {ReelCodes::RAID, ReelCodes::BAG, {0, 4200, 525, 525, 525, 525, 525}},
    {ReelCodes::RAID, ReelCodes::ATTACK, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::RAID, ReelCodes::RAID, {2450, 2450, 2450, 36750, 2450, 2450, 2450}},
    {ReelCodes::RAID, ReelCodes::SHIELD, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::RAID, ReelCodes::SPIN, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::RAID, ReelCodes::EVENTSYMBOL, {840, 840, 28, 28, 28, 28, 28}},
    {ReelCodes::SHIELD, ReelCodes::SHIELD, {3400, 3400, 680, 680, 32300, 680, 680}},
    {ReelCodes::SPIN, ReelCodes::COIN, {2500, 0, 313, 313, 313, 313, 313}},
    {ReelCodes::SPIN, ReelCodes::BAG, {0, 2500, 313, 313, 313, 313, 313}},
    {ReelCodes::SPIN, ReelCodes::ATTACK, {450, 450, 5, 5, 5, 5, 5}},
    {ReelCodes::SPIN, ReelCodes::RAID, {450, 1450, 5, 5, 5, 5, 5}},
    {ReelCodes::SPIN, ReelCodes::SHIELD, {450, 450, 5, 5, 5, 5, 5}},
    {ReelCodes::SPIN, ReelCodes::SPIN, {850, 850, 85, 85, 85, 1063, 85}},
    {ReelCodes::SPIN, ReelCodes::EVENTSYMBOL, {450, 450, 5, 5, 5, 5, 5}},
    {ReelCodes::EVENTSYMBOL, ReelCodes::COIN, {5000, 0, 250, 250, 250, 250, 250}},
    {ReelCodes::EVENTSYMBOL, ReelCodes::BAG, {0, 5000, 250, 250, 250, 250, 250}},
    {ReelCodes::EVENTSYMBOL, ReelCodes::ATTACK, {900, 900, 10, 10, 10, 10, 10}},
    {ReelCodes::EVENTSYMBOL, ReelCodes::RAID, {900, 900, 10, 10, 10, 10, 10}},
    {ReelCodes::EVENTSYMBOL, ReelCodes::SHIELD, {900, 900, 10, 10, 10, 10, 10}},
    {ReelCodes::EVENTSYMBOL, ReelCodes::SPIN, {900, 900, 10, 10, 10, 10, 10}},
    {ReelCodes::EVENTSYMBOL, ReelCodes::EVENTSYMBOL, {3000, 3000, 600, 600, 600, 600, 24000}},
};

// Coins are counted first, then bags, wherever they stand: an attack and two coins give Coin2.
// Other symbols pay only as three of a kind, but for the exception in the last line.
LDQPayout PayoutOf(int a, int b, int c) {
  using enum LDQPayout;
  const auto count = [&](int code) { return (a == code) + (b == code) + (c == code); };
  constexpr LDQPayout kCoins[] = {Coin1, Coin2, Coin3}, kBags[] = {Bag1, Bag2, Bag3};
  constexpr LDQPayout kTriples[] = {Attack, Raid, Shield, Spins, EventSymbol};
  if (const int coins = count(ReelCodes::COIN)) return kCoins[coins - 1];
  if (const int bags = count(ReelCodes::BAG)) return kBags[bags - 1];
  // Coins and bags have returned by now, so a is 3 to 7 and the index 0 to 4: three raids give 4 -
  // 3 = 1, which is Raid. The array must keep the order of the reel codes.
  if (count(a) == 3) return kTriples[a - ReelCodes::ATTACK];
  // An event symbol on the first reel with two spins behind it pays as three spins do.
  return a == ReelCodes::EVENTSYMBOL && count(ReelCodes::SPIN) == 2 ? Spins : None;
}

// Three of a `rarer` symbol come half as often, and its near misses `nearMiss` times as often.
OutcomeTable Make(std::span<const Weights> weights, std::initializer_list<int> rarer = {},
                  int nearMiss = 1) {
  Rows rows;
  for (const auto& [a, b, byReel3] : weights) {
    for (int c = ReelCodes::COIN; c <= ReelCodes::EVENTSYMBOL; ++c) {
      int weight = byReel3[c - 1];
      if (weight == 0) continue;
      // Only lines led by a pair of a rarer symbol change. With attacks rarer and a nearMiss of 3,
      // three everyday attacks fall from 17280 to 8640, while two attacks and a coin rise from 864
      // to 2592.
      for (const int symbol : rarer)
        if (a == symbol && b == symbol) weight = c == symbol ? weight / 2 : weight * nearMiss;
      rows.emplace_back(a, b, c, weight, PayoutOf(a, b, c),
                        a == b && (a == ReelCodes::ATTACK || a == ReelCodes::RAID));
    }
  }
  return OutcomeTable(std::move(rows));
}

}  // namespace

const OutcomeTable& OutcomeTable::Of(Id id) {
  // The order must follow Id, whose number is the index.
  static const OutcomeTable tables[] = {
      Make(kEveryday), Make(kEveryday, {ReelCodes::ATTACK}, 3),
      Make(kEveryday, {ReelCodes::RAID}, 3), Make(kWithEventSymbol),
      Make(kWithEventSymbol, {ReelCodes::ATTACK, ReelCodes::RAID, ReelCodes::EVENTSYMBOL}, 2)};
  // A negative number turns into a huge one here, so the single comparison below catches both
  // ends.
  const auto index = static_cast<size_t>(id);
  return tables[index < std::size(tables) ? index : 0];
}

// Gives each row a column of equal width, filled with its own share and, where that is too little,
// with part of a heavier row. Needs at least one row and a positive sum. The sizes come from rows,
// not from the moved argument, which works because rows is declared first.
OutcomeTable::OutcomeTable(Rows results)
    : rows(std::move(results)), probability(rows.size(), 1.0), alias(rows.size(), 0) {
  const int count = static_cast<int>(rows.size());
  const double even = 1.0 / count;
  double sum = 0;
  for (const Result& row : rows) sum += row.weight;

  std::vector<double> share;
  std::vector<int> small, large;
  const auto sort = [&](int row) { (share[row] < even ? small : large).push_back(row); };
  for (int row = 0; row < count; ++row) {
    share.push_back(rows[row].weight / sum);
    sort(row);
  }
  // Each light row is topped up from a heavy one.
  while (!small.empty() && !large.empty()) {
    const int light = small.back(), heavy = large.back();
    small.pop_back();
    large.pop_back();
    // Weights 1 and 3 give shares 0.25 and 0.75, with 0.5 as even. The light row keeps 0.25 * 2 =
    // 0.5 of its column and leaves the rest to the heavy one.
    probability[light] = share[light] * count;
    alias[light] = heavy;
    // The heavy row pays for what it lent: 0.75 + 0.25 - 0.5 = 0.5. It may now be light itself, so
    // it is sorted again. Each pass settles one row, so the loop ends, and rows left over keep
    // their probability of 1.
    share[heavy] += share[light] - even;
    sort(heavy);
  }
}

int OutcomeTable::Draw(StableRandom& dice) const {
  const int row = dice.Below(static_cast<int>(rows.size()));
  // In the example above, row 0 comes up in half of one half of the draws, 1 in 4, as its weight
  // asks.
  return probability[row] > dice.FloatBelowOne() ? row : alias[row];
}

}  // namespace Larderlux
