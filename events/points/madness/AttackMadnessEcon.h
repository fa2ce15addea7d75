#pragma once
// The economy of Attack Madness, and the reader of its table.

#include "events/points/PointEventEcon.h"

using AttackMadnessRewardData = TieredRewardData;

class AttackMadnessEconDataHelper {
 public:
  static AttackMadnessRewardData ParseCSV();      // of the running game
  static AttackMadnessRewardData ParseCSV_LDQ();  // three tiers
  static AttackMadnessRewardData ParseCSV_GVQ();  // one
};

class AttackMadnessEcon : public PointEventEcon {
 public:
  int pointsGainPerAttack = 1;

  void ReadTable() override { rewardData = AttackMadnessEconDataHelper::ParseCSV(); }

 protected:
  void SetDefaults() override;
  void ReadPoints(const EventData& points) override;
};
