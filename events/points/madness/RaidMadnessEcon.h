#pragma once
// The economy of Raid Madness, and the reader of its table.

#include "events/points/PointEventEcon.h"

using RaidMadnessRewardData = TieredRewardData;

class RaidMadnessEconDataHelper {
 public:
  static RaidMadnessRewardData ParseCSV();      // of the running game
  static RaidMadnessRewardData ParseCSV_LDQ();  // three tiers
  static RaidMadnessRewardData ParseCSV_GVQ();  // one
};

class RaidMadnessEcon : public PointEventEcon {
 public:
  int pointsGainPerRaid = 1;

  void ReadTable() override { rewardData = RaidMadnessEconDataHelper::ParseCSV(); }

 protected:
  void SetDefaults() override;
  void ReadPoints(const EventData& points) override;
};
