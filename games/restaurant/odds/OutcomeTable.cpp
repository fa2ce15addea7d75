#include "games/restaurant/odds/OutcomeTable.h"

#include "engine/data/Random.h"

#include <initializer_list>

namespace Larderlux {
namespace {

using R = ReelCodes;
using Rows = std::vector<OutcomeTable::Result>;

// The weights of two leading reels with each symbol on the third; 0: never shown.
struct Weights {
  int reel1, reel2;
  int byReel3[7];
};

constexpr Weights kEveryday[] = {
    {R::COIN, R::COIN, {23520, 0, 1470, 1470, 1470, 1470}},
    {R::COIN, R::ATTACK, {2940, 0, 980, 490, 245, 245}},
    {R::COIN, R::RAID, {2940, 0, 490, 980, 245, 245}},
    {R::COIN, R::SHIELD, {2940, 0, 490, 245, 980, 245}},
    {R::COIN, R::SPIN, {2940, 0, 490, 245, 245, 980}},
    {R::BAG, R::BAG, {0, 23520, 1470, 1470, 1470, 1470}},
    {R::BAG, R::ATTACK, {0, 2940, 980, 490, 245, 245}},
    {R::BAG, R::RAID, {0, 2940, 490, 980, 245, 245}},
    {R::BAG, R::SHIELD, {0, 2940, 490, 245, 980, 245}},
    {R::BAG, R::SPIN, {0, 2940, 490, 245, 245, 980}},
    {R::ATTACK, R::COIN, {1080, 0, 180, 180, 180, 180}},
    {R::ATTACK, R::BAG, {0, 1080, 180, 180, 180, 180}},
    {R::ATTACK, R::ATTACK, {864, 864, 17280, 864, 864, 864}},
    {R::ATTACK, R::RAID, {1440, 1440, 180, 180, 180, 180}},
    {R::ATTACK, R::SHIELD, {1440, 1440, 180, 180, 180, 180}},
    {R::ATTACK, R::SPIN, {1440, 1440, 180, 180, 180, 180}},
    {R::RAID, R::COIN, {1080, 0, 180, 180, 180, 180}},
    {R::RAID, R::BAG, {0, 1080, 180, 180, 180, 180}},
    {R::RAID, R::ATTACK, {1440, 1440, 180, 180, 180, 180}},
    {R::RAID, R::RAID, {864, 864, 864, 17280, 864, 864}},
    {R::RAID, R::SHIELD, {1440, 1440, 180, 180, 180, 180}},
    {R::RAID, R::SPIN, {1440, 1440, 180, 180, 180, 180}},
    {R::SHIELD, R::SHIELD, {400, 400, 400, 400, 18000, 400}},
    {R::SPIN, R::COIN, {1200, 0, 200, 200, 200, 200}},
    {R::SPIN, R::BAG, {0, 1200, 200, 200, 200, 200}},
    {R::SPIN, R::ATTACK, {184, 184, 8, 8, 8, 8}},
    {R::SPIN, R::RAID, {138, 138, 6, 6, 6, 6}},
    {R::SPIN, R::SHIELD, {138, 138, 6, 6, 6, 6}},
    {R::SPIN, R::SPIN, {850, 850, 100, 100, 100, 3000}},
};

constexpr Weights kWithEventSymbol[] = {
    {R::COIN, R::COIN, {40320, 0, 1344, 1344, 1344, 1344, 1344}},
    {R::COIN, R::ATTACK, {1024, 0, 512, 256, 128, 128, 128}},
    {R::COIN, R::RAID, {2560, 0, 256, 512, 76, 76, 76}},
    {R::COIN, R::SHIELD, {1024, 0, 256, 77, 512, 77, 77}},
    {R::COIN, R::SPIN, {1024, 0, 256, 77, 77, 256, 77}},
    {R::COIN, R::EVENTSYMBOL, {1024, 0, 256, 77, 77, 77, 256}},
    {R::BAG, R::BAG, {0, 40320, 1344, 1344, 1344, 1344, 1344}},
    {R::BAG, R::ATTACK, {0, 1024, 512, 256, 128, 128, 128}},
    {R::BAG, R::RAID, {0, 1024, 256, 512, 77, 77, 77}},
    {R::BAG, R::SHIELD, {0, 1024, 256, 77, 512, 77, 77}},
    {R::BAG, R::SPIN, {0, 1024, 256, 77, 77, 256, 77}},
    {R::BAG, R::EVENTSYMBOL, {0, 1024, 256, 77, 77, 77, 256}},
    {R::ATTACK, R::COIN, {4200, 0, 525, 525, 525, 525, 525}},
    {R::ATTACK, R::BAG, {0, 4200, 525, 525, 525, 525, 525}},
    {R::ATTACK, R::ATTACK, {2450, 2450, 36750, 2450, 2450, 2450, 2450}},
    {R::ATTACK, R::RAID, {840, 840, 28, 28, 28, 28, 28}},
    {R::ATTACK, R::SHIELD, {840, 840, 28, 28, 28, 28, 28}},
    {R::ATTACK, R::SPIN, {840, 840, 28, 28, 28, 28, 28}},
    {R::ATTACK, R::EVENTSYMBOL, {840, 840, 28, 28, 28, 28, 28}},
    {R::RAID, R::COIN, {4200, 0, 525, 525, 525, 525, 525}},
    {R::RAID, R::BAG, {0, 4200, 525, 525, 525, 525, 525}},
    {R::RAID, R::ATTACK, {840, 840, 28, 28, 28, 28, 28}},
    {R::RAID, R::RAID, {2450, 2450, 2450, 36750, 2450, 2450, 2450}},
    {R::RAID, R::SHIELD, {840, 840, 28, 28, 28, 28, 28}},
    {R::RAID, R::SPIN, {840, 840, 28, 28, 28, 28, 28}},
    {R::RAID, R::EVENTSYMBOL, {840, 840, 28, 28, 28, 28, 28}},
    {R::SHIELD, R::SHIELD, {3400, 3400, 680, 680, 32300, 680, 680}},
    {R::SPIN, R::COIN, {2500, 0, 313, 313, 313, 313, 313}},
    {R::SPIN, R::BAG, {0, 2500, 313, 313, 313, 313, 313}},
    {R::SPIN, R::ATTACK, {450, 450, 5, 5, 5, 5, 5}},
    {R::SPIN, R::RAID, {450, 1450, 5, 5, 5, 5, 5}},
    {R::SPIN, R::SHIELD, {450, 450, 5, 5, 5, 5, 5}},
    {R::SPIN, R::SPIN, {850, 850, 85, 85, 85, 1063, 85}},
    {R::SPIN, R::EVENTSYMBOL, {450, 450, 5, 5, 5, 5, 5}},
    {R::EVENTSYMBOL, R::COIN, {5000, 0, 250, 250, 250, 250, 250}},
    {R::EVENTSYMBOL, R::BAG, {0, 5000, 250, 250, 250, 250, 250}},
    {R::EVENTSYMBOL, R::ATTACK, {900, 900, 10, 10, 10, 10, 10}},
    {R::EVENTSYMBOL, R::RAID, {900, 900, 10, 10, 10, 10, 10}},
    {R::EVENTSYMBOL, R::SHIELD, {900, 900, 10, 10, 10, 10, 10}},
    {R::EVENTSYMBOL, R::SPIN, {900, 900, 10, 10, 10, 10, 10}},
    {R::EVENTSYMBOL, R::EVENTSYMBOL, {3000, 3000, 600, 600, 600, 600, 24000}},
};

LDQPayout PayoutOf(int a, int b, int c) {
  using enum LDQPayout;
  const auto count = [&](int code) { return (a == code) + (b == code) + (c == code); };
  constexpr LDQPayout kCoins[] = {Coin1, Coin2, Coin3}, kBags[] = {Bag1, Bag2, Bag3};
  constexpr LDQPayout kTriples[] = {Attack, Raid, Shield, Spins, EventSymbol};
  if (const int coins = count(R::COIN)) return kCoins[coins - 1];
  if (const int bags = count(R::BAG)) return kBags[bags - 1];
  if (count(a) == 3) return kTriples[a - R::ATTACK];
  return a == R::EVENTSYMBOL && count(R::SPIN) == 2 ? Spins : None;
}

// Three of a `rarer` symbol come half as often, and its near misses `nearMiss` times as often.
OutcomeTable Make(std::span<const Weights> weights, std::initializer_list<int> rarer = {},
                  int nearMiss = 1) {
  Rows rows;
  for (const auto& [a, b, byReel3] : weights) {
    for (int c = R::COIN; c <= R::EVENTSYMBOL; ++c) {
      int weight = byReel3[c - 1];
      if (weight == 0) continue;
      for (const int symbol : rarer)
        if (a == symbol && b == symbol) weight = c == symbol ? weight / 2 : weight * nearMiss;
      rows.emplace_back(a, b, c, weight, PayoutOf(a, b, c),
                        a == b && (a == R::ATTACK || a == R::RAID));
    }
  }
  return OutcomeTable(std::move(rows));
}

}  // namespace

const OutcomeTable& OutcomeTable::Of(Id id) {
  static const OutcomeTable tables[] = {
      Make(kEveryday), Make(kEveryday, {R::ATTACK}, 3), Make(kEveryday, {R::RAID}, 3),
      Make(kWithEventSymbol), Make(kWithEventSymbol, {R::ATTACK, R::RAID, R::EVENTSYMBOL}, 2)};
  const auto index = static_cast<size_t>(id);
  return tables[index < std::size(tables) ? index : 0];
}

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
    probability[light] = share[light] * count;
    alias[light] = heavy;
    share[heavy] += share[light] - even;
    sort(heavy);
  }
}

int OutcomeTable::Draw(StableRandom& dice) const {
  const int row = dice.Below(static_cast<int>(rows.size()));
  return probability[row] > dice.FloatBelowOne() ? row : alias[row];
}

}  // namespace Larderlux
