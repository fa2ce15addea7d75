#include "games/restaurant/model/LDQLevelDef.h"

#include "engine/data/Json.h"

namespace Larderlux {

static constexpr std::vector<double> LDQLevelDef::*kCosts[] = {
    &LDQLevelDef::buildCosts1, &LDQLevelDef::buildCosts2, &LDQLevelDef::buildCosts3,
    &LDQLevelDef::buildCosts4, &LDQLevelDef::buildCosts5};

LDQLevelDef LDQLevelDef::FromJson(const Json& json) {
  LDQLevelDef def;
  def.levelNumber = json["levelNumber"].Int();
  def.restaurantName = json["restaurantName"].Text();
  for (int category = 0; category < buildCategories; ++category)
    for (const Json& cost : json[Concat("buildCosts", category + 1)])
      (def.*kCosts[category]).push_back(cost.Double());
  def.incentVideoCoins = json["incentVideoCoins"].Int();
  def.coin1Payout = json["coin1Payout"].Int();
  def.coin2Payout = json["coin2Payout"].Int();
  def.coin3Payout = json["coin3Payout"].Int();
  def.bag1Payout = json["bag1Payout"].Int();
  def.bag2Payout = json["bag2Payout"].Int();
  def.bag3Payout = json["bag3Payout"].Int();
  def.attackBlockPayout = json["attackBlockPayout"].Int();
  def.attackHitPayout = json["attackHitPayout"].Int();
  def.raidPayout = json["raidPayout"].Decimal();
  def.coin199Pack = json["coin199Pack"].Decimal();
  def.coin499Pack = json["coin499Pack"].Decimal();
  def.coin999Pack = json["coin999Pack"].Decimal();
  def.coin1999Pack = json["coin1999Pack"].Decimal();
  def.coin4999Pack = json["coin4999Pack"].Decimal();
  def.coin9999Pack = json["coin9999Pack"].Decimal();
  def.coinsOOCBundle = json["coinsOOCBundle"].Int();
  return def;
}

Decimal LDQLevelDef::getBuildCost(int category, int tier) const {
  const bool known = category >= 0 && category < buildCategories;
  return Decimal((this->*kCosts[known ? category : 0]).at(tier));
}

Decimal LDQLevelDef::TotalBuildCost() const {
  double total = 0;
  for (const auto costs : kCosts)
    for (const double cost : this->*costs) total += cost;
  return Decimal(total);
}

Decimal LDQLevelDef::CoinsPerBet(LDQPayout payout) const {
  switch (payout) {
    case LDQPayout::Coin1:
      return coin1Payout;
    case LDQPayout::Coin2:
      return coin2Payout;
    case LDQPayout::Coin3:
      return coin3Payout;
    case LDQPayout::Bag1:
      return bag1Payout;
    case LDQPayout::Bag2:
      return bag2Payout;
    case LDQPayout::Bag3:
      return bag3Payout;
    case LDQPayout::Attack:
      return attackHitPayout;
    case LDQPayout::Raid:
      return raidPayout;
    default:
      return 0;
  }
}

}  // namespace Larderlux
