#pragma once
// The numbers of the slot restaurant game: recharge, unlock levels, how often rivals strike, what
// raids find, the scripted first spins and the gift for coming back. The raid server overwrites
// some of them for the rest of the run.

#include "app/econ/GameEcon.h"
#include "common/RandomSet.h"
#include "games/restaurant/model/LDQFTUXLevel.h"
#include "games/restaurant/model/LDQLevelDef.h"

namespace Larderlux {

class LDQEconConfig : public EconConfig {
 public:
  explicit LDQEconConfig(const EconConfig& shared);
  const std::vector<LDQLevelDef>& levelDefs() const;

 private:
  mutable std::vector<LDQLevelDef> levelDefs_;  // read when first needed
};

class LDQGameEcon : public GameEcon {
 public:
  static constexpr int playerMaxLevel = 200;
  static constexpr int NoAdsSpinQuantity = 50;
  static constexpr GiftRewardTypeChance DailyBonusRewardTypeChances[] = {
      {GiftRewardType::COINS, 100}};

  LDQGameEcon() { goldenAppleFtuxLevel = -1; }  // the opening explains stars; there are no apples
  static LDQGameEcon* Instance();               // throws std::bad_cast in another game
  static const std::vector<LDQLevelDef>& LevelDefs();
  static const std::vector<LDQFTUXLevel>& FTUXScripts();  // by the spins played before

  void ParseServerJsonKnobs(const Json& jsonDict);
  float MiniReturnGameGiftOfflineHours() const override { return 16; }
  std::optional<ReturnGameGiftReward> GetReturnReward(int level, float leftHours) const override;

  // ---- spins ----
  int autoSpinUnlock = 25;  // spins played
  int spinsPerSpinContainerOutcome = 10;
  int defaultRechargeableSpinAmount = 50;
  int lowOnSpins = 10;
  std::vector<LDQLevelChestData> levelChests = {{2, 25}};
  int SpinsPerInterstitial() const;  // the ads' interval in seconds, taken as spins

  // ---- levels from which things show ----
  int spinBuyButtonUnlockLevel = 2;
  int betMultiplierUnlockLevel = 3;
  int unlockLevel4thShield = 35, unlockLevel5thShield = 100;
  int MaxShieldCount() const;  // at the player's level

  // Of what the restaurant's first object costs.
  float dailyBonusMinRewardPercentage = 50, dailyBonusMaxRewardPercentage = 100;

  // ---- what rivals do to the player ----
  int onlineMinOffensiveInterval = 10, onlineMaxOffensiveInterval = 60;  // minutes
  int maxRaidsReceived = 3, maxUnblockAttacksReceived = 3;  // since the last spin that won
  int offensiveActionsPerDay = 6, daysOfOffensiveActionsPostSession = 2;

  // ---- what the player does to them ----
  // Percent; the high one after five blocked attacks in a row.
  float attackLowSuccessRate = 20, attackHighSuccessRate = 80;
  std::vector<int> raidPickerWeights = {25, 25, 25, 25};
  Decimal raidbuildCostMultiplier{"0.003"};
  // A treasure lies between the multiplier of the rank before and that of its own.
  std::vector<int> raidRankWeights = {127, 693, 971, 1248, 1525, 1941, 1109, 693, 555,
                                      416, 277, 139, 139,  111,  28,   14,   14};
  std::vector<float> raidRankMultipliers = {1.25, 1.5, 1.75, 2,  2.5, 3,  4,  5,  6,
                                            7,    8,   10,   15, 25,  50, 75, 100};
  RandomSet& RaidRankRoller();
  // Only ranks whose top prize stays below the player's coins.
  RandomSet GetPlayerRaidRankRoller(int64_t baseValue, const Decimal& playerCredits) const;

 private:
  void ReadServerValues(const Json& econ);

  std::optional<RandomSet> raidRankRoller;
};

inline LDQGameEcon& Econ() {
  return *LDQGameEcon::Instance();
}

}  // namespace Larderlux
