/*
 * Loads the reward table, sets the point values and lets event data replace them, and finds the
 * reward for a player's tier and level.
 */
#include "games/restaurant/events/spicy/HotNSpicyEcon.h"

#include "events/frame/kit/EventData.h"

HotNSpicyRewardData HotNSpicyEconDataHelper::ParseCSV_LDQ() {
  constexpr CommonEventEconDataHelper::TierLayout kTiers[] = {
      {14, 37, 0, 41, 58, 11}, {14, 35, 3, 62, 79, 10}, {14, 31, 6, 83, 100, 9}};
  return CommonEventEconDataHelper::ReadTable("GameEvents/HotNSpicy/HotNSpicyEcon", kTiers);
}

// ReadPoints covers only the five gains; it leaves the unlock level and the averages as they are
// set here.
void HotNSpicyEcon::SetDefaults() {
  unlockPlayerLevel = 4;
  pointsGainPerAttack = 3;
  pointsGainPerAttackBlocked = 2;
  pointsGainPerRaid = 4;
  pointsGainPerRaidPerfect = 5;
  pointsGainPerHit3Symbols = 12;
  avgPointPerSpinTier1 = 5.1695f;
  avgPointPerSpinTier2 = 2.37344f;
  avgPointPerSpinTier3 = 0.3975f;
}

void HotNSpicyEcon::ReadPoints(const EventData& points) {
  points.Read("atk", pointsGainPerAttack);
  points.Read("atk_blckd", pointsGainPerAttackBlocked);
  points.Read("raid", pointsGainPerRaid);
  points.Read("pfct_raid", pointsGainPerRaidPerfect);
  points.Read("hit_3", pointsGainPerHit3Symbols);
}

std::optional<LDQEventRewardData> HotNSpicyEcon::GetEventReward(int playerTier,
                                                                int rewardProgressLevel) const {
  const RewardList* const rewards = GetRewardsList(playerTier);
  // A tier without a reward list has no reward. The coin list is dereferenced right after, so both
  // lists have to exist for the same tiers.
  if (!rewards) return {};
  return CommonEventEconDataHelper::GetDynamicEventReward(*rewards, *GetCoinsList(playerTier),
                                                          rewardProgressLevel);
}
