/*
 * Supplies what Attack Madness adds to the shared economy: its defaults, the points for an attack,
 * and the layout by which its table is read. The layout depends on the running game, though the
 * table's name is the same for both.
 */
#include "events/points/madness/AttackMadnessEcon.h"

#include "events/frame/kit/EventData.h"

static constexpr std::string_view kAttackMadnessEconTable =
    "GameEvents/AttackMadness/AttackMadnessEcon";

AttackMadnessRewardData AttackMadnessEconDataHelper::ParseCSV() {
  return CommonEventEconDataHelper::OfForest() ? ParseCSV_GVQ() : ParseCSV_LDQ();
}

AttackMadnessRewardData AttackMadnessEconDataHelper::ParseCSV_LDQ() {
  constexpr CommonEventEconDataHelper::TierLayout kTiers[] = {
      {10, 32, 0, 36, 53, 12}, {10, 26, 3, 57, 74, 9}, {10, 24, 6, 78, 95, 8}};
  return CommonEventEconDataHelper::ReadTable(kAttackMadnessEconTable, kTiers);
}

AttackMadnessRewardData AttackMadnessEconDataHelper::ParseCSV_GVQ() {
  constexpr CommonEventEconDataHelper::TierLayout kTiers[] = {{10, 30, 0, 34, 49, 9}};
  return CommonEventEconDataHelper::ReadTable(kAttackMadnessEconTable, kTiers);
}

// Build calls this first, so these values hold wherever the event's data name no others.
void AttackMadnessEcon::SetDefaults() {
  unlockPlayerLevel = 5;
  pointsGainPerAttack = 1;
  avgPointPerSpinTier1 = 0.9564f;
  avgPointPerSpinTier2 = 0.20832f;
  avgPointPerSpinTier3 = 0.05102f;
}

void AttackMadnessEcon::ReadPoints(const EventData& points) {
  // Without "atk" in the data the default of 1 stays.
  points.Read("atk", pointsGainPerAttack);
}
