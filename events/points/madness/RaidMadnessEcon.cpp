/*
 * Supplies the reward table of Raid Madness, laid out for the running game, and the default values
 * of its economy.
 */
#include "events/points/madness/RaidMadnessEcon.h"

#include "events/frame/kit/EventData.h"

static constexpr std::string_view kRaidMadnessEconTable = "GameEvents/RaidMadness/RaidMadnessEcon";

RaidMadnessRewardData RaidMadnessEconDataHelper::ParseCSV() {
  return CommonEventEconDataHelper::OfForest() ? ParseCSV_GVQ() : ParseCSV_LDQ();
}

// Reads the same table as ParseCSV_GVQ; only the layout differs. Each entry of kTiers describes
// one tier, three here against one there.
RaidMadnessRewardData RaidMadnessEconDataHelper::ParseCSV_LDQ() {
  constexpr CommonEventEconDataHelper::TierLayout kTiers[] = {
      {10, 31, 0, 35, 52, 12}, {10, 31, 3, 56, 73, 12}, {10, 27, 6, 77, 94, 9}};
  return CommonEventEconDataHelper::ReadTable(kRaidMadnessEconTable, kTiers);
}

RaidMadnessRewardData RaidMadnessEconDataHelper::ParseCSV_GVQ() {
  constexpr CommonEventEconDataHelper::TierLayout kTiers[] = {{10, 31, 0, 35, 50, 9}};
  return CommonEventEconDataHelper::ReadTable(kRaidMadnessEconTable, kTiers);
}

void RaidMadnessEcon::SetDefaults() {
  unlockPlayerLevel = 5;
  pointsGainPerRaid = 1;
  avgPointPerSpinTier1 = 0.4603f;
  avgPointPerSpinTier2 = 0.40784f;
  avgPointPerSpinTier3 = 0.05752f;
}

// Replaces the default gain of 1. At 0 or less, OnRaidCompleted adds nothing.
void RaidMadnessEcon::ReadPoints(const EventData& points) {
  points.Read("raid", pointsGainPerRaid);
}
