/*
 * Supplies the built-in odds and amounts of gifts and copies them into the economy's tables under
 * the source of the gift. A step on AppConfigs::Defaults runs Fill, which sets those tables source
 * by source. DrawFromTiers reads no config: it picks a coin amount from whatever tiers its caller
 * passes.
 */
#include "app/econ/GiftRewardData.h"

#include "app/AppConfigs.h"
#include "app/econ/EconConfig.h"
#include "engine/data/Random.h"

using enum GiftRewardType;

// ---- what may be in a gift ----

const GiftRewardData::TypeChances GiftRewardData::ChapterRewardTypeChances = {
    {COINS, 100},           {PET_FOOD, 5},          {COLLECTABLE_CARD, 100},
    {COLLECTABLE_CARD, 20}, {COLLECTABLE_CARD, 10}, {PET_COINS, 100},
};
// Rows are rolled one by one, so the chances need not add up to 100 and a type may stand twice.
// Here one card is certain and a second comes one time in ten.
const GiftRewardData::TypeChances GiftRewardData::DailyBonusRewardTypeChances = {
    {COINS, 100},           {PET_FOOD, 5},    {COLLECTABLE_CARD, 100},
    {COLLECTABLE_CARD, 10}, {PET_COINS, 100}, {DICE_ROLL, 100},
};
const GiftRewardData::TypeChances GiftRewardData::DailyBonusPickAnotherRewardChances = {
    {COINS, 100}, {COLLECTABLE_CARD, 50}, {PET_FOOD, 5}};
const GiftRewardData::TypeChances GiftRewardData::DailyChallengeWeeklyRewardChances = {
    {COINS, 100}, {COLLECTABLE_CARD, 100}, {COLLECTABLE_CARD, 100}, {COLLECTABLE_CARD, 25}};
const GiftRewardData::TypeChances GiftRewardData::DailyChallengeMonthlyRewardChances = {
    {COINS, 100},
    {COLLECTABLE_CARD, 100},
    {COLLECTABLE_CARD, 100},
    {COLLECTABLE_CARD, 100},
    {COLLECTABLE_CARD, 25},
    {COLLECTABLE_CARD, 15},
    {PET_FOOD, 100},
};

// ---- how much: the richer the player, the fewer coins ----

const GiftRewardData::Tiers GiftRewardData::DailyBonusCoinRewardTiersV2 = {
    {0, {100, 110, 120}}, {30, {70, 80, 90}},  {60, {40, 45, 50}},   {120, {30, 35, 40}},
    {350, {20, 25, 30}},  {500, {15, 20, 25}}, {1000, {10, 15, 10}},
};
// DrawFromTiers needs the thresholds in rising order. The last row has no upper end: a balance of
// 5000 still draws 3, 5 or 7.
const GiftRewardData::Tiers GiftRewardData::ChapterRewardCoinRewardTiers = {
    {0, {30, 35, 40}},   {30, {20, 25, 30}}, {60, {15, 20, 25}},
    {120, {10, 15, 20}}, {350, {5, 10, 15}}, {500, {3, 5, 7}},
};
const GiftRewardData::Tiers GiftRewardData::DailyChallengeCoinRewardTiers = {
    {0, {100, 110, 120}}, {30, {70, 80, 90}},  {60, {40, 45, 50}},   {120, {30, 35, 40}},
    {350, {20, 25, 30}},  {500, {15, 20, 25}}, {1000, {10, 15, 20}},
};

// These are weights against each other, not separate rolls: 60 to 40 makes 1.4 on average.
const GiftRewardData::AmountChances GiftRewardData::DailyBonusFoodAmountChances = {{1, 60},
                                                                                   {2, 40}};
const GiftRewardData::AmountChances GiftRewardData::ChapterRewardFoodAmountChances = {{1, 60},
                                                                                      {2, 40}};
const GiftRewardData::AmountChances GiftRewardData::DailyChallengeRewardFoodAmountChances = {
    {1, 60}, {2, 40}};

void GiftRewardData::Fill(EconConfig& config) {
  // Assignment replaces the whole list of a source, so running Fill again adds no row twice.
  const auto fill = [&](GiftRewardSource source, const TypeChances& types, const Tiers& coins,
                        const AmountChances& food) {
    config.GiftRewardTypeChances[source] = types;
    config.GiftRewardCoinRewardTiers[source] = coins;
    config.GiftRewardFoodAmountChances[source] = food;
  };
  using enum GiftRewardSource;
  for (const GiftRewardSource source : {DailyBonusRegular, DailyBonusFTUX})
    fill(source, DailyBonusRewardTypeChances, DailyBonusCoinRewardTiersV2,
         DailyBonusFoodAmountChances);
  fill(DailyBonusPickAnother, DailyBonusPickAnotherRewardChances, DailyBonusCoinRewardTiersV2,
       DailyBonusFoodAmountChances);
  fill(ChapterReward, ChapterRewardTypeChances, ChapterRewardCoinRewardTiers,
       ChapterRewardFoodAmountChances);
  fill(DailyChallenge_WeeklyReward, DailyChallengeWeeklyRewardChances,
       DailyChallengeCoinRewardTiers, DailyChallengeRewardFoodAmountChances);
  fill(DailyChallenge_MonthlyReward, DailyChallengeMonthlyRewardChances,
       DailyChallengeCoinRewardTiers, DailyChallengeRewardFoodAmountChances);
  config.GiftRewardTypeChances[DailyChallenge] = DailyBonusRewardTypeChances;
}

// Statics of one source file are built from top to bottom. Standing below the tables, this step
// cannot run before they are filled.
static const Step usual(kAllGames, AppConfigs::Defaults(), 0,
                        [](AppConfigs& configs) { GiftRewardData::Fill(*configs.econConfig); });

int GiftRewardData::DrawFromTiers(const Tiers& tiers, const Decimal& balance) {
  if (tiers.empty()) return 0;
  // Remains the answer when even the first threshold is above the balance, as the loop then breaks
  // at once.
  const GiftRewardTier* reached = &tiers.back();
  for (const GiftRewardTier& tier : tiers) {
    // A balance equal to a threshold has reached it. With the chapter tiers, 60 passes 0, 30 and
    // 60, stops at 120 and draws 15, 20 or 25.
    if (tier.threshold > balance) break;
    reached = &tier;
  }
  // A tier that came from a knob may have an empty list of rewards.
  return reached->rewards.empty() ? 0 : Random().Pick(reached->rewards);
}
