#pragma once
// What things cost and pay in clubs. The server's first answer replaces most of these values, the
// knobs those of the multiplier; nothing is stored. No table is ever empty.

#include "app/support/EncodableModel.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "social/clubs/GuildTier.h"

#include <map>
#include <string>
#include <vector>

namespace KVQ::Social::Leagues {

struct GuildLevel {
  GuildLevel(int maxMembers, int requiredSupport)
      : MaximumMembers(maxMembers), RequiredCoinSupport(requiredSupport) {}

  int MaximumMembers;
  int RequiredCoinSupport;  // to get here from the level before
  Decimal CoinSupportRequired() const { return RequiredCoinSupport; }
};

// What a season in one tier pays each member, by the club's rank: 1-2, 3-5, 6-11, 12 and below.
struct SeasonReward : EncodableModel {
  std::string cat1, cat2, cat3, cat4;

  Decimal GetCategory1Reward() const { return Json(cat1).Decimal(); }
  Decimal GetCategory2Reward() const { return Json(cat2).Decimal(); }
  Decimal GetCategory3Reward() const { return Json(cat3).Decimal(); }
  Decimal GetCategory4Reward() const { return Json(cat4).Decimal(); }
  Decimal GetRewardFromRank(int rank) const;  // Nothing calls this yet. Counted from 0.
};
using SeasonRewards = std::map<std::string, SeasonReward>;  // by "Gold II"

// One stage of an event in which a club gathers coins.
struct LeagueStage : EncodableModel {
  std::string coinsRequirement, coinsReward;
  int pointsReward = 0;

  // Nothing calls this yet.
  Decimal GetCoinReq() const { return Json(coinsRequirement).Decimal(); }
  Decimal GetCoinReward() const { return Json(coinsReward).Decimal(); }
  // Nothing calls this yet.
  void SetCoinReq(const Decimal& coins) { coinsRequirement = ToText(coins); }
  // Nothing calls this yet.
  void SetCoinReward(const Decimal& coins) { coinsReward = ToText(coins); }
};
using EconomyEvent = std::vector<LeagueStage>;
using EconomyEvents = std::vector<EconomyEvent>;

class LeaguesEconomy {
 public:
  static constexpr int LeaguesPerGroup = 15;
  static Decimal& CostToCreate;  // coins, in every game
  static std::vector<GuildLevel>& GuildLevels;
  static std::vector<Decimal>& SupportOptions;  // what a member may give at a time
  static TimeSpan& AllowedDonationInterval;
  static std::vector<Decimal>& RequirementOptions;
  static Decimal& MultiplierCostScale;
  static std::vector<Decimal>& MultiplierOptions;
  static SeasonRewards& seasonRewards;

  // Levels count from 1. Out of range, these three give the nearest entry.
  static const GuildLevel& GetCurrentLevel(int level);
  static const GuildLevel& GetNextLevel(int level);
  static Decimal GetSupportOption(int index);
  static const std::vector<Decimal>& GetRequirementOptions() { return RequirementOptions; }
  static int GetIndexOfRequirementOption(const Decimal& req);  // 0 when there is no such option
  static SeasonReward GetSeasonRewardForTier(int tier);        // pays nothing until it is known
  static SeasonReward GetSeasonRewardForTier(GuildTier tier) {
    return GetSeasonRewardForTier(static_cast<int>(tier));
  }
  // Nothing calls this yet.
  static Decimal GetRewardedCoinsPerDay(const Decimal& totalRewardedCoins, int totalLeagues);

  // A list that is empty, or holds something unreadable, changes nothing.
  static void UpdateFromServer(const Json& economy);
  static void UpdateGuildRanksEconomy(const Json& response);
  static void UpdateRequirementOptions(const Json& response);
  static void UpdateContributionOptions(const Json& response);
  static bool UpdateMultiplierOptions(const Json& response);  // all must be above 0
  static void UpdateSeasonRewardsEconomy(const Json& response);
};

}  // namespace KVQ::Social::Leagues
