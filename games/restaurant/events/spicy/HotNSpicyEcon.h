#pragma once
// The economy of Hot 'n Spicy, and the reader of its table.

#include "events/points/PointEventEcon.h"

using HotNSpicyRewardData = TieredRewardData;

class HotNSpicyEconDataHelper {
 public:
  static HotNSpicyRewardData ParseCSV() { return ParseCSV_LDQ(); }
  static HotNSpicyRewardData ParseCSV_LDQ();
};

class HotNSpicyEcon : public PointEventEcon {
 public:
  int pointsGainPerAttack = 0, pointsGainPerAttackBlocked = 0;
  int pointsGainPerRaid = 0, pointsGainPerRaidPerfect = 0;
  int pointsGainPerHit3Symbols = 0;

  void ReadTable() override { rewardData = HotNSpicyEconDataHelper::ParseCSV(); }
  // None past the end.
  std::optional<LDQEventRewardData> GetEventReward(int playerTier,
                                                   int rewardProgressLevel) const override;

 protected:
  void SetDefaults() override;
  void ReadPoints(const EventData& points) override;
};
