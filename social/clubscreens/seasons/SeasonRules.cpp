/*
 * Works out promotion, demotion and prize from a rank and a tier, the same limits serving all
 * three.
 */
#include "social/clubscreens/seasons/SeasonRules.h"

#include "social/clubs/GuildTier.h"
#include "social/clubs/LeaguesEconomy.h"

namespace KVQ::Social::Leagues {

bool SeasonRules::Promoted(int rank, int tier) {
  return rank <= kLastPromoted && tier != static_cast<int>(GuildTier::Master_I);
}

bool SeasonRules::Demoted(int rank, int tier) {
  return rank >= kFirstDemoted && tier != static_cast<int>(GuildTier::Bronze_VI);
}

Decimal SeasonRules::Reward(int rank, int tier) {
  const SeasonReward rewards = LeaguesEconomy::GetSeasonRewardForTier(tier);
  // The tests run upwards, so an upper bound is enough for each group: 1-2, 3-5, 6-11, then 12 and
  // worse.
  if (rank <= kLastPromoted) return rewards.GetCategory1Reward();
  if (rank <= 5) return rewards.GetCategory2Reward();
  return rank < kFirstDemoted ? rewards.GetCategory3Reward() : rewards.GetCategory4Reward();
}

}  // namespace KVQ::Social::Leagues
