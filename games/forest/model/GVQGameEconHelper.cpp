/*
 * Works out what chests and raids can give: a mystery chest's weighted pool, the acorns a raid can
 * find and the prizes they are split into. The random amount moves in steps of six and the split
 * divides by six, so the two belong together.
 */
#include "games/forest/model/GVQGameEconHelper.h"

#include "engine/data/Random.h"
#include "games/forest/ForestHooks.h"

namespace Groveline {

static const Answer forests(kForestGame, ForestMaps::InUse(),
                            []() -> const std::vector<GVQForestData>* {
                              return &GVQGameEcon::Instance()->forests;
                            });

std::vector<GVQRewardData> GVQGameEconHelper::GetMysteryRewards(int acornSmall, int acornMedium,
                                                                int acornLarge, int coinSmall,
                                                                int coinMedium) {
  using enum GVQRewardType;
  std::vector<GVQRewardData> pool{{Raid, 1}, {Attack, 1}, {Shield, 1}};
  pool.insert(pool.end(), 5, {Acorn, acornSmall});
  pool.insert(pool.end(), 3, {Acorn, acornMedium});
  pool.emplace_back(Acorn, acornLarge);
  pool.insert(pool.end(), 2, {Coin, coinSmall});
  pool.emplace_back(Coin, coinMedium);
  return pool;
}

AcornRange GVQGameEconHelper::GetRaidEligibleAcornsMinMax(int forestLevel) {
  const auto& ranges = GVQGameEcon::Instance()->raidEligibleAcornsMinMax;
  // The last row at or below the level counts: with rows 2 and 5, level 4 takes row 2. Below the
  // first row, at(2) throws if there is no row 2.
  const auto above = ranges.upper_bound(forestLevel);
  return above == ranges.begin() ? ranges.at(2) : std::prev(above)->second;
}

int GVQGameEconHelper::GetRandomRaidEligibleAcorns(int forestLevel) {
  const auto [least, most] = GetRaidEligibleAcornsMinMax(forestLevel);
  // From 60 to 100 there is room for 6 whole steps, so 96 is the most.
  return least + 6 * Random().FromTo(0, (most - least) / 6);
}

std::vector<int> GVQGameEconHelper::GeneratePickerOptionsFromEligibleAcorns(int eligibleAcorns) {
  const int share = eligibleAcorns / 6;
  // 64 acorns give a share of 10 and the prizes 0, 10, 10 and 40; the remainder of 4 is lost.
  std::vector<int> prizes{0, share, share, 4 * share};
  Random().Shuffle(prizes);
  return prizes;
}

}  // namespace Groveline
