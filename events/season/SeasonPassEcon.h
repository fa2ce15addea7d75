#pragma once
// The ladder of a season: how many levels each tier takes, and what it gives. The values stand in
// the resource "events/season/SeasonPassEcon", or in a game's own
// "Events/SeasonPass/SeasonPassEcon".

#include "engine/data/Names.h"

#include <vector>

enum class SeasonItem { Coins, Cards, Food, Gems, GoldenCurrency, TreasureChest };
ENUM_NAMES(SeasonItem, Coins, Cards, Food, Gems, GoldenCurrency, TreasureChest)

struct SeasonPassEcon {
  static constexpr int AWARDS_PER_TIER = 10;    // tiers in a band
  static constexpr int TOTAL_CHEST_AWARDS = 3;  // bands: bronze, silver, gold
  static constexpr int TOTAL_AWARDS = 30;       // the highest tier

  using Item = SeasonItem;
  struct Tier {
    Item PassItem = Item::Coins;
    int AwardPass = 0;
    Item FreeItem = Item::Coins;
    int AwardFree = 0;

    Item item(bool isPass) const { return isPass ? PassItem : FreeItem; }
    int amount(bool isPass) const { return isPass ? AwardPass : AwardFree; }
    bool IsTierChest(bool isPass) const { return item(isPass) == Item::TreasureChest; }
  };

  // In a game without pets, their cards and food come as coins.
  static SeasonPassEcon Load(bool withPets);
  static int BandOf(int tier);  // 0 for the tiers 0 to 10

  int LevelsForTier(int tier) const;  // from the one before
  int TotalLevelsForTier(int tier) const;
  int TierAfter(int levels) const;

  int BronzeTierLevels = 6, SilverTierLevels = 12, GoldTierLevels = 20;
  int ChestCoins = 90, ChestCards = 1, ChestApples = 40;  // for each unit of a chest
  int PassHintDiscount = 5, PassPickerHintDiscount = 25;  // coins
  std::vector<Tier> tiers;                                // from tier 0, which everybody has
};
