#include "games/restaurant/model/LDQGameEconHelper.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "engine/data/Random.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Larderlux {

// ---- levels ----

const LDQLevelDef& LDQGameEconHelper::GetLDQLevelDef(int level) {
  const auto& defs = LDQGameEcon::LevelDefs();
  const auto own = std::ranges::find(defs, level, &LDQLevelDef::levelNumber);
  return own != defs.end() ? *own : defs.at(defs.size() - 1);
}

LDQLevelChestData LDQGameEconHelper::GetCurrentLevelChestData() {
  const auto& chests = Econ().levelChests;
  const auto own =
      std::ranges::find(chests, App::Player()->level(), &LDQLevelChestData::restaurantLevel);
  return own != chests.end() ? *own : chests.at(0);
}

const LDQFTUXLevel* LDQGameEconHelper::GetScriptedSpin(int totalSpinned) {
  const auto& script = LDQGameEcon::FTUXScripts();
  return totalSpinned >= 0 && totalSpinned < std::ssize(script) ? &script[totalSpinned] : nullptr;
}

const LDQFTUXLevel* LDQGameEconHelper::GetNextRaidLevel(int totalSpinned) {
  const LDQFTUXLevel* spin = GetScriptedSpin(totalSpinned);
  while (spin && spin->Payout != LDQPayout::Raid) spin = GetScriptedSpin(++totalSpinned);
  return spin;
}

// ---- maps ----

Map LDQGameEconHelper::CreateFTUXDummyMap(int level, int progress) {
  std::vector<MapItem> items;
  for (int id = 0, stages = GetLDQLevelDef(level).stages(); id < stages; ++id)
    items.push_back(
        {std::string(MapItem::kObject), id, id < progress ? MapItem::kBuilt : MapItem::kUnbuilt});
  return Map(std::move(items));
}

Map LDQGameEconHelper::CreateMap(int level, bool randomProgress) {
  return CreateFTUXDummyMap(level,
                            randomProgress ? Random().Below(GetLDQLevelDef(level).stages()) : 0);
}

Map LDQGameEconHelper::CreateCompletedMap(int level) {
  return CreateFTUXDummyMap(level, GetLDQLevelDef(level).stages());
}

Map LDQGameEconHelper::CreateDummyMap(int level, int minObjects, bool forAttack) {
  constexpr int kWithThings = 9;  // the first five are walls and floor
  if (forAttack) minObjects = std::max(minObjects, kWithThings);
  const int stages = GetLDQLevelDef(level).stages();
  const int built = minObjects < stages ? Random().FromTo(minObjects, stages - 1) : stages;
  Map map = CreateFTUXDummyMap(level, built);
  std::vector<MapItem>& items = *map.GetRestaurantData();
  for (int id = 0; id < built; ++id)
    if (Random().Chance(0.1)) items[id].status = MapItem::kDamaged;
  if (forAttack && !map.ContainsAttackableObjects())
    items[Random().Below(built)].status = MapItem::kBuilt;
  return map;
}

Map LDQGameEconHelper::ProgressMapForAttack(int level, const Map& map) {
  const int further = map.CurrentRestaurantStage(true) + 1;
  if (Random().Chance(0.75) || further == GetLDQLevelDef(level).stages())
    return CreateDummyMap(level + Random().FromTo(1, 3), 0, true);
  return CreateDummyMap(level, further, true);
}

// ---- raids ----

Decimal LDQGameEconHelper::GetBaseRaidCoinsValue(int level) {
  return GetLDQLevelDef(level).TotalBuildCost() * Econ().raidbuildCostMultiplier;
}

// Always a multiple of 60, so that its sixths are whole.
Decimal LDQGameEconHelper::GetRaidTreasureAmount(int level, const Decimal& maxValueLimit) {
  const int64_t base = GetBaseRaidCoinsValue(level).ToLong();
  const auto topOf = [&](int rank) {
    return static_cast<int64_t>(Econ().raidRankMultipliers[rank] * static_cast<float>(base));
  };
  const int rank = maxValueLimit > 0 ? 1 : Econ().RaidRankRoller().roll();
  const int64_t step = 60 * std::max(1, GetDigits(base) - 2);
  const int64_t least = (rank == 0 ? base : topOf(rank - 1)) / step + 1;
  const int64_t most = std::max(least, topOf(rank) / step);
  const float steps = Random().FloatFromTo(static_cast<float>(least), static_cast<float>(most));
  return static_cast<int64_t>(steps) * step;
}

std::vector<Decimal> LDQGameEconHelper::GeneratePickerOptions(const Decimal& treasureAmount) {
  constexpr int kSixths[] = {0, 1, 1, 4};
  RandomSet spots;
  for (int spot = 0; spot < 4; ++spot)
    spots.add(spot, static_cast<float>(Econ().raidPickerWeights.at(spot)));
  std::vector<Decimal> prizes;
  while (prizes.size() < 3) prizes.push_back(treasureAmount * kSixths[spots.roll()] / 6);
  return prizes;
}

std::vector<Decimal> LDQGameEconHelper::GenerateRiggedPickerOptions(const Decimal& treasureAmount,
                                                                    std::string_view result) {
  std::array<int, 3> sixths{};
  if (result == "6/6") sixths = {4, 1, 1};
  if (result == "5/6") sixths = {4, 1, 0};
  if (result == "1/3") sixths = {1, 1, 0};
  std::vector<Decimal> prizes;
  for (const int share : sixths) prizes.push_back(treasureAmount * share / 6);
  Random().Shuffle(prizes);
  return prizes;
}

Decimal LDQGameEconHelper::GetPotentialRaidValue(int level, const Decimal& playerCredits) {
  return Decimal("0.75") * std::min(playerCredits, Decimal("3.71") * GetBaseRaidCoinsValue(level));
}

Decimal LDQGameEconHelper::GetDailyBonusRewardAmount() {
  const double percent = Random().FloatFromTo(Econ().dailyBonusMinRewardPercentage,
                                              Econ().dailyBonusMaxRewardPercentage);
  const Decimal amount =
      Decimal(percent) * GetLDQLevelDef(App::Player()->level()).getBuildCost(0, 0) / 100;
  if (amount < 1'000'000) return (amount / 1000).Round() * 1000;
  return Decimal(RoundToSignificantDigits(amount.ToDouble(), 3)).Round();
}

// ---- numbers ----

int LDQGameEconHelper::GetDigits(int64_t value) {
  int digits = 0;
  for (; value != 0; value /= 10) ++digits;
  return digits;
}

double LDQGameEconHelper::RoundToSignificantDigits(double d, int digits) {
  if (d == 0) return 0;
  // Whole powers of ten are exact, their inverses are not.
  const int places = digits - 1 - static_cast<int>(std::floor(std::log10(std::abs(d))));
  const double power = std::pow(10.0, std::abs(places));
  return places >= 0 ? std::nearbyint(d * power) / power : std::nearbyint(d / power) * power;
}

std::string LDQGameEconHelper::GetAbbreviatedFormat(const Decimal& num) {
  constexpr std::string_view kSuffixes[] = {"", "K", "M", "B", "T"};
  Decimal value = num;
  size_t size = 0;
  for (; value >= 1000 && size + 1 < std::size(kSuffixes); ++size) value /= 1000;
  return Concat(RoundToSignificantDigits(value.ToDouble(), 3), kSuffixes[size]);
}

std::string LDQGameEconHelper::GetNumberFormatInt(const Decimal& num) {
  return AmountText(num);
}

std::string LDQGameEconHelper::FormatNumberWithLimit(const Decimal& num, const Decimal& numLimit) {
  return num <= numLimit ? GetNumberFormatInt(num) : GetAbbreviatedFormat(num);
}

}  // namespace Larderlux
