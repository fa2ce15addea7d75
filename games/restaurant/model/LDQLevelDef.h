#pragma once
// One restaurant: what its objects cost, what the slot pays while it is built, and what the store
// sells then. The list is content, written by tools/restaurant-levels.

#include "engine/data/Decimal.h"
#include "games/restaurant/odds/LDQSymbol.h"

#include <string>
#include <vector>

class Json;

namespace Larderlux {

struct LDQLevelDef {
  static constexpr int buildCategories = 5, buildTiers = 5;
  static LDQLevelDef FromJson(const Json& json);

  int levelNumber = 0;
  std::string restaurantName;
  std::vector<double> buildCosts1, buildCosts2, buildCosts3, buildCosts4, buildCosts5;  // by tier
  int incentVideoCoins = 0;
  // Coins for each spin of the bet.
  int coin1Payout = 0, coin2Payout = 0, coin3Payout = 0;
  int bag1Payout = 0, bag2Payout = 0, bag3Payout = 0;
  int attackBlockPayout = 0, attackHitPayout = 0;
  Decimal raidPayout;  // until the raid itself is played
  Decimal coin199Pack, coin499Pack, coin999Pack, coin1999Pack, coin4999Pack, coin9999Pack;
  int coinsOOCBundle = 0;

  int stages() const { return levelNumber < 5 ? 20 : 25; }
  Decimal getBuildCost(int category, int tier) const;
  Decimal getBuildCost(int toStage) const {
    return getBuildCost(toStage / buildTiers, toStage % buildTiers);
  }
  Decimal TotalBuildCost() const;
  Decimal CoinsPerBet(LDQPayout payout) const;  // an attack counts as a hit

  Decimal getRaidPayout() const { return raidPayout; }  // Nothing calls this yet.
  Decimal getCoin199Pack() const { return coin199Pack; }
  Decimal getCoin499Pack() const { return coin499Pack; }
  Decimal getCoin999Pack() const { return coin999Pack; }
  Decimal getCoin1999Pack() const { return coin1999Pack; }
  Decimal getCoin4999Pack() const { return coin4999Pack; }
  Decimal getCoin9999Pack() const { return coin9999Pack; }

  int spins199Pack() const { return Spins(25, 30); }
  int spins499Pack() const { return Spins(70, 90); }
  int spins1199Pack() const { return Spins(200, 260); }
  int spins1999Pack() const { return Spins(400, 525); }
  int spins4999Pack() const { return Spins(1200, 1600); }
  int spins9999Pack() const { return Spins(2800, 3600); }
  int spinsLevelReward() const { return 25; }     // Nothing calls this yet.
  double priceOOCBundle() const { return 3.99; }  // Nothing calls this yet.
  int spinsOOSBundle_FreeUser() const { return levelNumber < 5 ? 80 : Spins(105, 150); }
  // Nothing calls this yet.
  double priceOOSBundle_FreeUser() const { return levelNumber < 5 ? 4.99 : 3.99; }
  int spinsOOSBundle_PaidUser099Pack() const { return Spins(12, 15); }
  int spinsOOSBundle_PaidUser199Pack() const { return Spins(30, 35); }
  int spinsOOSBundle_PaidUser399Pack() const { return Spins(60, 70); }

 private:
  int Spins(int early, int late) const { return levelNumber < 30 ? early : late; }
};

struct LDQLevelChestData {
  int restaurantLevel;
  int spins;
};

}  // namespace Larderlux
