/*
 * Reads the ladder of a season from JSON and converts between tiers and levels. Load chooses the
 * text, limits the values and turns pet rewards into coins for a game without pets. LevelsForTier
 * prices one tier by its band, and both TotalLevelsForTier and TierAfter go through it, so they
 * stay each other's inverse.
 */
#include "events/season/SeasonPassEcon.h"

#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "events/frame/kit/EventData.h"

#include <algorithm>

using enum SeasonItem;

static constexpr int kMost = 100'000;
static constexpr int kCoinsForACard = 40, kCoinsForFood = 20;

// From {"Gems": 2}.
static std::pair<SeasonItem, int> ReadAward(const Json& award, bool withPets) {
  // The first known name wins and later ones are ignored. Without pets, {"Cards": 3} becomes 3 *
  // 40 = 120 coins.
  for (const auto& [name, value] : award.Members()) {
    const std::optional<SeasonItem> item = ValueOf<SeasonItem>(name);
    const int amount = std::clamp(value.Int(), 0, kMost);
    if (!withPets && item == Cards) return {Coins, amount * kCoinsForACard};
    if (!withPets && item == Food) return {Coins, amount * kCoinsForFood};
    if (item) return {*item, amount};
  }
  Log::Error("SeasonPassEcon: not a reward: ", award);
  return {Coins, 0};
}

SeasonPassEcon SeasonPassEcon::Load(bool withPets) {
  auto text = WGResources::Find<std::string>("Events/SeasonPass/SeasonPassEcon");
  if (!text) text = Resources::Text("events/season/SeasonPassEcon");
  const EventData asset(Json::Parse(text.value_or("")).value_or(Json()));
  SeasonPassEcon econ;
  asset.Read("BronzeTierLevels", econ.BronzeTierLevels, 1, kMost);
  asset.Read("SilverTierLevels", econ.SilverTierLevels, 1, kMost);
  asset.Read("GoldTierLevels", econ.GoldTierLevels, 1, kMost);
  asset.Read("ChestCoins", econ.ChestCoins, 0, kMost);
  asset.Read("ChestCards", econ.ChestCards, 0, kMost);
  asset.Read("ChestApples", econ.ChestApples, 0, kMost);
  asset.Read("PassHintDiscount", econ.PassHintDiscount, 0, kMost);
  asset.Read("PassPickerHintDiscount", econ.PassPickerHintDiscount, 0, kMost);
  // The exchange leaves no cards in the chest. With the defaults, 90 coins and 1 card become 130
  // coins.
  if (!withPets) econ.ChestCoins += std::exchange(econ.ChestCards, 0) * kCoinsForACard;

  for (const Json& row : asset.json()["tiers"]) {
    const auto [passItem, passAmount] = ReadAward(row["pass"], withPets);
    const auto [freeItem, freeAmount] = ReadAward(row["free"], withPets);
    // A row without a readable reward is kept with 0 coins, since the index in tiers is the tier
    // number.
    econ.tiers.push_back({passItem, passAmount, freeItem, freeAmount});
  }
  return econ;
}

int SeasonPassEcon::BandOf(int tier) {
  // Tiers 1 to 10 give 0 and 11 to 20 give 1, as (11 - 1) / 10 is 1. Tier 0 is lifted to the first
  // band, and tiers above 30 stay in the last.
  return std::min(std::max(tier - 1, 0) / AWARDS_PER_TIER, TOTAL_CHEST_AWARDS - 1);
}

int SeasonPassEcon::LevelsForTier(int tier) const {
  const int levels[TOTAL_CHEST_AWARDS] = {BronzeTierLevels, SilverTierLevels, GoldTierLevels};
  return tier < 1 ? 0 : levels[BandOf(tier)];
}

int SeasonPassEcon::TotalLevelsForTier(int tier) const {
  int levels = 0;
  // With the defaults, tier 12 takes 10 * 6 + 2 * 12 = 84 levels.
  for (int i = 1; i <= std::min(tier, TOTAL_AWARDS); ++i) levels += LevelsForTier(i);
  return levels;
}

// Pays for one tier after another until the levels run out. With the defaults 84 levels end at
// tier 12 and 83 at tier 11; a negative number gives 0.
int SeasonPassEcon::TierAfter(int levels) const {
  int tier = 0;
  while (tier < TOTAL_AWARDS && (levels -= LevelsForTier(tier + 1)) >= 0) ++tier;
  return tier;
}
