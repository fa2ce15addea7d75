/*
 * Turns an event's data into the numbers of a ladder and answers questions about them by player
 * tier. Build lays three layers over one another: the subclass's defaults, the table, then
 * whatever the event's data name. The getters for lists go through OfTier, which checks the tier,
 * and the other ladder getters build on those two.
 */
#include "events/points/PointEventEcon.h"

#include "events/frame/kit/EventData.h"

#include <algorithm>

void PointEventEcon::Build(const Json& eventData) {
  SetDefaults();
  ReadTable();
  const EventData economy(eventData["economy"]), points = economy["pc"], pace = economy["avg_pps"];
  // Data that are absent pass, and the defaults stay. Data that are present but no object, such as
  // a number or a list, make the economy unusable.
  const auto fits = [](const Json& sent, const EventData& read) {
    return sent.IsNull() || read.json().IsObject();
  };
  wellFormed_ = fits(eventData["economy"], economy) && fits(economy.json()["pc"], points) &&
                fits(economy.json()["avg_pps"], pace);
  if (!wellFormed_)
    return CommonEventEconDataHelper::WarnOnce(
        Concat("An event of points is not offered, its economy is ", eventData["economy"]));

  economy.Read("unlock_lvl", unlockPlayerLevel);
  pace.Read("t1", avgPointPerSpinTier1);
  pace.Read("t2", avgPointPerSpinTier2);
  pace.Read("t3", avgPointPerSpinTier3);
  ReadPoints(points);
}

template <class T>
static const T* OfTier(const std::vector<T>& tiers, int tier) {
  // Tier 1 is at index 0. With three tiers, 0 and 4 both give null.
  return tier >= 1 && tier <= std::ssize(tiers) ? &tiers[tier - 1] : nullptr;
}

const RewardList* PointEventEcon::GetRewardsList(int playerTier) const {
  return OfTier(rewardData.rewardListTier, playerTier);
}

const CoinLists* PointEventEcon::GetCoinsList(int playerTier) const {
  return OfTier(rewardData.coinValuesTiers, playerTier);
}

int PointEventEcon::GetTotalCollectableRewards(int playerTier) const {
  const RewardList* const rewards = GetRewardsList(playerTier);
  return rewards ? static_cast<int>(rewards->size()) : -1;
}

const LDQEventRewardData* PointEventEcon::GetFinalPrize(int playerTier) const {
  // The count is -1 for an unknown tier and 0 for an empty ladder, so one test covers both before
  // back() is called.
  return GetTotalCollectableRewards(playerTier) > 0 ? &GetRewardsList(playerTier)->back() : nullptr;
}

Decimal PointEventEcon::GetGrandPrizeSpinAmount(int playerTier) const {
  Decimal spins;
  if (const RewardList* const rewards = GetRewardsList(playerTier))
    for (const LDQEventRewardData& reward : *rewards)
      if (reward.rewardType == LDQEventRewardType::Spins) spins += reward.rewardQty;
  return spins;
}

float PointEventEcon::GetAveragePointPerSpinThreshold(int playerTier) const {
  const float thresholds[] = {avgPointPerSpinTier1, avgPointPerSpinTier2, avgPointPerSpinTier3};
  return playerTier >= 1 && playerTier <= 3 ? thresholds[playerTier - 1] : -1;
}

std::optional<LDQEventRewardData> PointEventEcon::GetEventReward(int playerTier,
                                                                 int rewardProgressLevel) const {
  const int count = GetTotalCollectableRewards(playerTier);
  if (count <= 0) return {};
  // On a ladder of 10, levels 9 and 12 both give index 9. The return above keeps the upper bound
  // from falling below 0.
  return (*GetRewardsList(playerTier))[std::clamp(rewardProgressLevel, 0, count - 1)];
}
