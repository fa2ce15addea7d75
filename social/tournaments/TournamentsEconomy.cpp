/*
 * Looks up everything about tiers, rank groups and prizes in constant tables, so nothing here
 * keeps state or needs a call order. A prize goes from rank index to rank group to the tier's row
 * in three reward tables, of which the middle one depends on whether the game pays gems. Prize
 * lookups answer a bad tier or rank with an empty prize, while names and colors clamp the tier
 * instead.
 */
#include "social/tournaments/TournamentsEconomy.h"

#include "common/Localization.h"
#include "engine/data/Text.h"
#include "social/contests/ContestStyle.h"

#include <algorithm>

const std::array<std::string_view, TournamentsEconomy::kTiers> TournamentsEconomy::TierNames = {
    "Master",    "Diamond I",  "Diamond II", "Platinum I", "Platinum II", "Gold I",    "Gold II",
    "Gold III",  "Silver I",   "Silver II",  "Silver III", "Silver IV",   "Silver V",  "Bronze I",
    "Bronze II", "Bronze III", "Bronze IV",  "Bronze V",   "Bronze VI",   "Bronze VII"};
const std::array<std::string_view, 6> TournamentsEconomy::TierTextHexColors = {
    "FFDA58", "BCEBF7", "B8B5D1", "F5DA45", "C4C1C1", "F67C3A"};
// Each entry is an index into TierTextHexColors and has to stay from 0 to 5, as GetHexColorForTier
// does not check it.
const std::array<int, TournamentsEconomy::kTiers> TournamentsEconomy::TierToHexColorIndex = {
    0, 1, 1, 2, 2, 3, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 5, 5, 5};
const std::array<std::string_view, TournamentsEconomy::kRankGroups>
    TournamentsEconomy::rankGroupStrings = {"1",    "2",     "3",     "4-5",
                                            "6-10", "11-20", "21-30", "31-50"};
// 1 moves up, 0 stays, -1 moves down. It has to agree with TopPromotionsCount and
// BottomDemotionsCount: the first five groups end at rank 10, the last begins at 31. The top and
// bottom tiers are not considered here.
const std::array<int, TournamentsEconomy::kRankGroups> TournamentsEconomy::promotionByRankGroup = {
    1, 1, 1, 1, 1, 0, 0, -1};
const std::array<int, TournamentsEconomy::PlayersInTournament + 1>
    TournamentsEconomy::rewardIndexByRank = [] {
      // These ends have to match the texts in rankGroupStrings.
      constexpr int kLastOfGroup[] = {1, 2, 3, 5, 10, 20, 30, 50};
      std::array<int, PlayersInTournament + 1> groups{};
      // Each rank takes the group of the rank before it, or the next one once that group's last
      // rank is passed. Ranks 4 and 5 both get group 3, and rank 6 gets group 4.
      for (int rank = 1; rank <= PlayersInTournament; ++rank)
        groups[rank] = groups[rank - 1] + (rank > kLastOfGroup[groups[rank - 1]]);
      return groups;
    }();

// ---- prizes ----

namespace {
// The amounts by rank group, for a tier and those below it until the next band.
struct Band {
  int fromTier;
  std::array<int, TournamentsEconomy::kRankGroups> amounts;
};

// Each band overwrites the rows from its tier to the end, so bands have to be listed with rising
// tiers. Amounts left out of a band are 0.
constexpr TournamentsEconomy::RewardTable Table(std::initializer_list<Band> bands) {
  TournamentsEconomy::RewardTable table{};
  for (const Band& band : bands)
    std::fill(table.begin() + band.fromTier, table.end(), band.amounts);
  return table;
}
}  // namespace

const TournamentsEconomy::RewardTable TournamentsEconomy::coinRewardsByTier =
    Table({{0, {500, 250, 125, 50, 25, 10}},
           {1, {250, 125, 80, 40, 20, 5}},
           {2, {200, 100, 50, 25, 15, 5}},
           {3, {120, 60, 30, 20, 10, 5}},
           {5, {100, 50, 25, 20, 10, 5}},
           {8, {50, 25, 15, 7, 5}},
           {11, {25, 15, 10, 5, 3}},
           {13, {15, 10, 5, 3}},
           {16, {10, 5, 3, 1}},
           {18, {10, 5}},
           {19, {10}}});
const TournamentsEconomy::RewardTable TournamentsEconomy::gemRewardsByTier =
    Table({{0, {250, 125, 75, 35, 25, 15}},
           {1, {200, 100, 50, 25, 10, 5}},
           {3, {150, 75, 35, 15, 10, 5}},
           {5, {100, 50, 25, 15, 10, 5}},
           {8, {50, 25, 15, 10, 5, 3}},
           {11, {25, 15, 10, 5, 3, 1}},
           {13, {15, 10, 5, 3, 1}},
           {16, {5, 3, 2, 1}}});
// The empty band at 13 is needed: without it, tiers 13 to 19 would go on paying 1 to the first
// place.
const TournamentsEconomy::RewardTable TournamentsEconomy::petFoodRewardsByTier =
    Table({{0, {5, 4, 3, 2, 1}}, {1, {3, 2, 1, 1}}, {5, {2, 1, 1}}, {8, {1}}, {13, {}}});
const TournamentsEconomy::RewardTable TournamentsEconomy::giftRewardsByTier =
    Table({{0, {8, 7, 6}},
           {1, {7, 6, 5}},
           {3, {6, 5, 4}},
           {5, {5, 4, 3}},
           {8, {4, 3, 2}},
           {13, {3, 2, 1}}});

const TournamentsEconomy::RewardTable& TournamentsEconomy::gemOrPetFoodRewardsByTier() {
  return ContestStyle::OfThisGame()().paysGems ? gemRewardsByTier : petFoodRewardsByTier;
}

// The check comes before the lookups because the tables are indexed unchecked.
TournamentsEconomy::Prize TournamentsEconomy::PrizeOfGroup(int tierIndex, int rankGroup) {
  if (!IsTier(tierIndex) || rankGroup < 0 || rankGroup >= kRankGroups) return {};
  return {coinRewardsByTier[tierIndex][rankGroup],
          gemOrPetFoodRewardsByTier()[tierIndex][rankGroup],
          giftRewardsByTier[tierIndex][rankGroup]};
}

// The table counts ranks from 1, hence the + 1. Tier 0 with rank index 4 is rank 5, group 3: 50
// coins, 35 gems or 2 pet food, and no cards.
TournamentsEconomy::Prize TournamentsEconomy::PrizeOfRank(int tierIndex, int rankIndex) {
  return IsRank(rankIndex) ? PrizeOfGroup(tierIndex, rewardIndexByRank[rankIndex + 1]) : Prize();
}

// ---- tiers ----

bool TournamentsEconomy::MovesUp(int tierIndex, int rankIndex) {
  return TierIndexCanPromote(tierIndex) && RankIndexIsPromotion(rankIndex);
}

bool TournamentsEconomy::MovesDown(int tierIndex, int rankIndex) {
  return TierIndexCanDemote(tierIndex) && RankIndexIsDemotion(rankIndex);
}

static int Nearest(int tierIndex) {
  return std::clamp(tierIndex, 0, TournamentsEconomy::kTiers - 1);
}

std::string_view TournamentsEconomy::NameOfTier(int tierIndex) {
  return TierNames[Nearest(tierIndex)];
}

// Only the word before the space is localized: "Gold II" looks up "gold_upper" and gets " II" back
// at its end. Without a space, as in "Master", the whole name is the word and nothing is appended.
std::string TournamentsEconomy::GetLocalizedTierNameForTierName(std::string_view tierName) {
  const std::string_view metal = tierName.substr(0, tierName.find(' '));
  return Concat(Localization::Localize(ToLower(metal) + "_upper", metal),
                tierName.substr(metal.size()));
}

std::string_view TournamentsEconomy::GetHexColorForTier(int tierIndex) {
  return TierTextHexColors[TierToHexColorIndex[Nearest(tierIndex)]];
}

std::string TournamentsEconomy::GetFormattedColorizedTierName(int tierIndex) {
  return Format("<color=#{0}>{1}</color>", GetHexColorForTier(tierIndex),
                ToUpper(GetLocalizedTierNameForTierName(NameOfTier(tierIndex))));
}
