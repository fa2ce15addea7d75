#pragma once
// The gift tables that every economy begins with. The board event adds those of its own gifts, and
// its dice for the daily bonus.

#include "app/econ/GiftRewards.h"

struct EconConfig;

struct GiftRewardData {
  using TypeChances = std::vector<GiftRewardTypeChance>;
  using Tiers = std::vector<GiftRewardTier>;
  using AmountChances = std::vector<GiftRewardAmountChance>;

  static const TypeChances ChapterRewardTypeChances, DailyBonusRewardTypeChances,
      DailyBonusPickAnotherRewardChances, DailyChallengeWeeklyRewardChances,
      DailyChallengeMonthlyRewardChances;
  static const Tiers DailyBonusCoinRewardTiersV2, ChapterRewardCoinRewardTiers,
      DailyChallengeCoinRewardTiers;
  static const AmountChances DailyBonusFoodAmountChances, ChapterRewardFoodAmountChances,
      DailyChallengeRewardFoodAmountChances;

  static void Fill(EconConfig& config);

  // One of the amounts of the last tier that the balance reaches; below the first, of the last of
  // all. 0 when there is none to draw.
  static int DrawFromTiers(const Tiers& tiers, const Decimal& balance);
};
