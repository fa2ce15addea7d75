#pragma once
// What the three gifts of the letter bank may hold, as the server describes them.

#include "features/gifts/GiftReward.h"

#include <optional>

class Json;

struct LetterBankRewardChances {
  int percent_chance = 0;  // that a gift holds this kind at all
  std::vector<int> reward_amounts, reward_amounts_chances;

  // 0, or one of the first `among` amounts by its weight.
  int Roll(size_t among) const;
};

struct LetterBankTierRewardInfo {
  LetterBankTierRewardInfo(int tier, const Json& block);

  int tier = 0;
  LetterBankRewardChances coin_chances, card_chances, food_chances;
  bool successfullyParsed = false;

  Gift RollRewards() const;  // may be empty
};

struct LetterBankEconomy {
  // None until the server has sent them.
  static inline std::optional<LetterBankTierRewardInfo> tier_1, tier_2, tier_3;
  static std::optional<LetterBankTierRewardInfo>& Tier(int tier);  // 1 to 3
};
