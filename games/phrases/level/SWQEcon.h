/*
 * Holds the defaults as plain fields, which Knobs ties to their paths, so a changed knob shows up
 * in the same field that the game reads. Letter costs and chests are worked out from these fields
 * at the time of the call. The gift tiers are constants instead: they serve as defaults for tables
 * that live in the base class.
 */
#pragma once
// Every number of the phrase game: fees, tokens, power-ups, chests and gifts. They follow the
// knobs, so read them when you need them.

#include "app/econ/GameEcon.h"
#include "games/phrases/level/Phrases.h"

#include <map>

class SWQEcon : public GameEcon {
 public:
  using Cards = std::map<SWQChestType, std::vector<int>>;

  SWQEcon();
  static SWQEcon& Get();
  void ReadFromKnobs() override;
  KnobTable Knobs() override;

  // ---- levels ----
  int levelEntryFee = 500;
  // It has no entry among the knobs listed by this class. ChapterGift divides by it, after raising
  // it to at least 1.
  int levelsPerChapter = 10;
  int baseLevelCompletionReward = 150;
  Decimal startingCoins = 3000;
  int startingGems = 350;
  int rewardedVideoGemReward = 10;

  // ---- chests ----
  int keyboardTutorialRewardMultiplier = 5;
  // GetChestRewardMultiplier uses this table for players outside bucket "a", and the next one for
  // those in it.
  Cards chestRewardMultis = {{ChestType::Wooden, {2, 3, 7}},
                             {ChestType::Silver, {2, 2, 3, 4, 5, 10}},
                             {ChestType::Golden, {2, 3, 4, 5, 6, 7, 8, 10, 15}}};
  Cards chestRewardBucketA = {{ChestType::Wooden, {4, 5, 8}},
                              {ChestType::Silver, {4, 5, 6, 7, 8, 9}},
                              {ChestType::Golden, {3, 4, 5, 6, 7, 8, 9, 10, 15}}};
  // Only the proportions matter, and only after level 3. A type that is left out here is never
  // rolled.
  std::map<SWQChestType, int> chestWeights = {
      {ChestType::Wooden, 60}, {ChestType::Silver, 30}, {ChestType::Golden, 10}};
  SWQChestType GetChestType() const;  // the first three levels show one of each
  std::vector<int> GetChestRewardMultiplier(SWQChestType type) const;

  // ---- tokens ----
  int defaultTokens = 100;
  // At these prices 100 tokens buy, for example, three vowels and eleven consonants: 45 and 55.
  int consonantCost = 5;
  int vowelCost = 15;
  // CostOf charges the consonant's price for whatever is not in this string.
  std::u32string vowels = U"AEIOU";
  int CostOf(char32_t letter) const;

  // ---- power-ups; costs are gems ----
  int powerupHintUnlockLevel = 2;
  int powerupHintFtuxLevel = 3;
  int powerupHintFreeUsageLevelLimit = 4;
  int powerupHintCost = 30;
  int powerupRemoveUnlockLevel = 3;
  int powerupRemoveFtuxLevel = 3;
  int powerupRemoveFreeUsageLevelLimit = 5;
  int powerupRemoveCost = 15;
  int powerupRemoveQty = 6;

  // ---- gifts ----
  static const std::vector<GiftRewardTypeChance> ChapterRewardTypeChances,
      DailyBonusRewardTypeChances;
  static const std::vector<GiftRewardTier> DailyBonusCoinRewardTiers, DailyBonusFTUXCoinRewardTiers,
      DailyBonusPickAnotherCoinRewardTiers, ChapterRewardCoinRewardTiers;

  // ---- daily phrases ----
  int qotdUnlockLevel = 6;
  // In the order type, amount, tokens: the first phrase pays 100 coins and starts with 150 tokens,
  // the second pays 10 gems and starts with 80.
  SWQQOTDPhrase QotdNormalReward{SWQQOTDPhrase::COIN, 100, 150};
  SWQQOTDPhrase QotdBonusReward{SWQQOTDPhrase::GEM, 10, 80};

  // ---- for who only reads ----
  int LevelEntryFee() const { return levelEntryFee; }
  int BaseLevelCompletionReward() const { return baseLevelCompletionReward; }
  int DefaultTokens() const { return defaultTokens; }
  int VowelCost() const { return vowelCost; }
  int PowerupHintUnlockLevel() const { return powerupHintUnlockLevel; }
  int PowerupHintFtuxLevel() const { return powerupHintFtuxLevel; }
  int PowerupHintFreeUsageLevelLimit() const { return powerupHintFreeUsageLevelLimit; }
  int PowerupHintCost() const { return powerupHintCost; }
  int PowerupRemoveUnlockLevel() const { return powerupRemoveUnlockLevel; }
  int PowerupRemoveFtuxLevel() const { return powerupRemoveFtuxLevel; }
  int PowerupRemoveFreeUsageLevelLimit() const { return powerupRemoveFreeUsageLevelLimit; }
  int PowerupRemoveCost() const { return powerupRemoveCost; }
  int PowerupRemoveQty() const { return powerupRemoveQty; }
  const std::map<SWQChestType, int>& ChestWeights() const { return chestWeights; }
};
