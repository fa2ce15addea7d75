/*
 * Holds the tables of what clubs cost and pay, which start with built-in values. UpdateFromServer
 * hands each part of the server's economy to its own update method and announces the change once
 * at the end, while the multiplier's values come through the knobs. The lookups clamp their index
 * instead of failing, so they depend on the update methods turning empty lists down.
 */
#include "social/clubs/LeaguesEconomy.h"

#include "app/econ/FeatureEcon.h"
#include "common/Prices.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE_AS("Social.SeasonReward", SeasonReward) {
  Field("1_2", &SeasonReward::cat1);
  Field("3_5", &SeasonReward::cat2);
  Field("6_11", &SeasonReward::cat3);
  Field("12", &SeasonReward::cat4);
}
DESCRIBE(LeagueStage) {
  Field("requirement", &LeagueStage::coinsRequirement);
  Field("coins", &LeagueStage::coinsReward);
  Field("points", &LeagueStage::pointsReward);
}

// The rank counts from 0 and the field names from 1. Rank 4 is fifth place and still gets "3_5",
// rank 5 is sixth place and gets "6_11".
Decimal SeasonReward::GetRewardFromRank(int rank) const {
  if (rank < 2) return GetCategory1Reward();
  if (rank < 5) return GetCategory2Reward();
  return rank < 11 ? GetCategory3Reward() : GetCategory4Reward();
}

using Amounts = std::vector<Decimal>;
Decimal &LeaguesEconomy::CostToCreate = PerWorld(120),
        &LeaguesEconomy::MultiplierCostScale = PerWorld(100);
// Pairs of members and coins, where the position is the level less one. Level 1 holds 10 members
// and costs nothing, level 2 holds 15 and takes 1000 coins.
std::vector<GuildLevel>& LeaguesEconomy::GuildLevels = PerWorld(std::vector<GuildLevel>{
    {10, 0},     {15, 1000},  {20, 1250},  {25, 1500},  {30, 2000},  {35, 2500},  {40, 3000},
    {45, 4000},  {50, 5000},  {55, 7500},  {60, 10000}, {65, 12500}, {70, 15000}, {75, 17500},
    {80, 20000}, {85, 22500}, {90, 25000}, {95, 27500}, {97, 30000}, {100, 35000}});
Amounts &LeaguesEconomy::SupportOptions = PerWorld(Amounts{50, 150, 250}),
        &LeaguesEconomy::RequirementOptions =
            PerWorld(Amounts{0, 500, 1000, 2500, 5000, 10000, 25000}),
        &LeaguesEconomy::MultiplierOptions =
            PerWorld(Amounts{Decimal("0.1"), Decimal("0.2"), Decimal("0.5"), Decimal("1.0")});
TimeSpan& LeaguesEconomy::AllowedDonationInterval = PerWorld(TimeSpan::FromDays(1));
SeasonRewards& LeaguesEconomy::seasonRewards = PerWorld();

static const FeatureKnobs leaguesKnobs("gameplay", []() -> KnobTable {
  return {{"c_m.c_s", LeaguesEconomy::MultiplierCostScale, 1},
          {"c_m.m_io", LeaguesEconomy::MultiplierOptions, LeaguesEconomy::UpdateMultiplierOptions}};
});

// ---- looking up ----

template <class T>
static const T& Nearest(const std::vector<T>& table, int64_t index) {
  // Needs at least one entry, or the upper bound would lie below the lower one.
  return table[std::clamp<int64_t>(index, 0, table.size() - 1)];
}

const GuildLevel& LeaguesEconomy::GetCurrentLevel(int level) {
  // Widened before the subtraction, so that even the lowest int can't overflow.
  return Nearest(GuildLevels, int64_t{level} - 1);
}

const GuildLevel& LeaguesEconomy::GetNextLevel(int level) {
  // Since levels count from 1, the level itself is the index of the next one. With 20 levels,
  // level 20 gives index 20, which is clamped to 19, the last level again.
  return Nearest(GuildLevels, level);
}

Decimal LeaguesEconomy::GetSupportOption(int index) {
  return Nearest(SupportOptions, index);
}

int LeaguesEconomy::GetIndexOfRequirementOption(const Decimal& req) {
  // Searches from the end and stops at 0 without comparing. In the built-in table 1000 gives 2,
  // while 700 is not found and gives 0.
  int index = static_cast<int>(RequirementOptions.size()) - 1;
  while (index > 0 && RequirementOptions[index] != req) --index;
  return index;
}

SeasonReward LeaguesEconomy::GetSeasonRewardForTier(int tier) {
  // The table's keys have spaces, so "Gold_II" must become "Gold II" to be found.
  const auto found = seasonRewards.find(Replace(GuildTierLoc::Name(tier), "_", " "));
  return found == seasonRewards.end() ? SeasonReward() : found->second;
}

Decimal LeaguesEconomy::GetRewardedCoinsPerDay(const Decimal& totalRewardedCoins,
                                               int totalLeagues) {
  return totalRewardedCoins / (Decimal(std::max(totalLeagues, 1)) * 7);
}

// ---- from the server ----

void LeaguesEconomy::UpdateFromServer(const Json& economy) {
  // A missing cost reads as -1 and leaves the old one. 0 is valid and makes a club free.
  if (const Decimal cost = economy["cost_of_club"].Decimal(-1); cost >= 0) CostToCreate = cost;
  UpdateRequirementOptions(economy["requirement_opts"]["definition"]);
  UpdateContributionOptions(economy["contribution_opts"]["definition"]);
  if (const int minutes = economy["contribution_opts"]["cooldown_min"].Int(-1); minutes >= 0)
    AllowedDonationInterval = TimeSpan::FromMinutes(minutes);
  UpdateSeasonRewardsEconomy(economy["season_rewards"]);
  UpdateGuildRanksEconomy(economy["club_members_coins"]["definition"]);
  Prices::changed();
}

void LeaguesEconomy::UpdateGuildRanksEconomy(const Json& response) {
  std::vector<GuildLevel> levels;
  // Rows are gathered aside, and one with a missing or negative number drops the whole list.
  for (const Json& level : response) {
    levels.emplace_back(level["max_members"].Int(-1), level["coin_support"].Int(-1));
    if (levels.back().MaximumMembers < 0 || levels.back().RequiredCoinSupport < 0) return;
  }
  // A level is found by its position, so the rows must be in order of size whatever order they
  // came in.
  std::ranges::stable_sort(levels, {}, &GuildLevel::MaximumMembers);
  if (!levels.empty()) GuildLevels = std::move(levels);
}

void LeaguesEconomy::UpdateRequirementOptions(const Json& response) {
  if (!response.empty()) FromKnob(response, RequirementOptions);
}

void LeaguesEconomy::UpdateContributionOptions(const Json& response) {
  if (!response.empty()) FromKnob(response, SupportOptions);
}

bool LeaguesEconomy::UpdateMultiplierOptions(const Json& response) {
  std::vector<Decimal> options;
  // The test for an empty list must come before the minimum, which needs an element. One option of
  // 0 turns down the whole list, and the old one stays.
  if (!FromKnob(response, options) || options.empty() || std::ranges::min(options) <= 0)
    return false;
  MultiplierOptions = std::move(options);
  return true;
}

void LeaguesEconomy::UpdateSeasonRewardsEconomy(const Json& response) {
  if (!response.IsObject() || response.empty()) return;
  // Tiers that the new table lacks are gone after this and pay nothing.
  seasonRewards.clear();
  for (const auto& [tier, row] : response.Members()) seasonRewards[tier].Decode(row);
}

}  // namespace KVQ::Social::Leagues
