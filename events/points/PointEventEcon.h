#pragma once
// What the economies of all events with a ladder share: the table of rewards, the level that
// unlocks the event, and for each player tier the points a spin above which the slot machine
// changes its odds.

#include "events/points/tables/CommonEventEconDataHelper.h"

class PointEventEcon {
 public:
  virtual ~PointEventEcon() = default;

  TieredRewardData rewardData;
  int unlockPlayerLevel = 5;
  float avgPointPerSpinTier1 = 0, avgPointPerSpinTier2 = 0, avgPointPerSpinTier3 = 0;

  // Anew from the defaults, the table and the data of an event.
  void Build(const Json& eventData);
  virtual void ReadTable() = 0;  // again, so that amounts follow the player's level
  // It has a table, and the event's data were of the right shape.
  bool usable() const { return wellFormed_ && !rewardData.rewardListTier.empty(); }

  // Tiers count from 1. None, or -1, for one that the table does not have.
  const RewardList* GetRewardsList(int playerTier) const;
  const CoinLists* GetCoinsList(int playerTier) const;
  int GetTotalCollectableRewards(int playerTier) const;
  const LDQEventRewardData* GetFinalPrize(int playerTier) const;
  Decimal GetGrandPrizeSpinAmount(int playerTier) const;  // all spins on the ladder
  float GetAveragePointPerSpinThreshold(int playerTier) const;
  // Past the end the last one repeats.
  virtual std::optional<LDQEventRewardData> GetEventReward(int playerTier,
                                                           int rewardProgressLevel) const;

 protected:
  virtual void SetDefaults() = 0;
  virtual void ReadPoints(const EventData& points) = 0;  // what each deed is worth

 private:
  bool wellFormed_ = true;
};
