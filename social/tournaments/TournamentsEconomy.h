#pragma once
// The fixed rules of tournaments: their tiers, who moves up and down, and what each rank is paid.
// Tiers and ranks count from 0 here, the top tier and the first place.

#include <array>
#include <string>
#include <string_view>

struct TournamentsEconomy {
  static constexpr int TournamentLengthHours = 48, PlayersInTournament = 50;
  static constexpr int TopPromotionsCount = 10, BottomDemotionsCount = 20;
  static constexpr int kTiers = 20, kRankGroups = 8;
  using RewardTable = std::array<std::array<int, kRankGroups>, kTiers>;

  static const std::array<std::string_view, kTiers> TierNames;
  static const std::array<std::string_view, 6> TierTextHexColors;
  static const std::array<int, kTiers> TierToHexColorIndex;
  static const std::array<std::string_view, kRankGroups> rankGroupStrings;
  static const std::array<int, PlayersInTournament + 1> rewardIndexByRank;  // by the rank from 1
  static const std::array<int, kRankGroups> promotionByRankGroup;
  static const RewardTable coinRewardsByTier, gemRewardsByTier, petFoodRewardsByTier,
      giftRewardsByTier;
  static const RewardTable& gemOrPetFoodRewardsByTier();

  struct Prize {
    int coins = 0, gemsOrPetFood = 0, cards = 0;
    bool any() const { return coins > 0 || gemsOrPetFood > 0 || cards > 0; }
  };
  // Nothing for a tier or rank that there is not.
  static Prize PrizeOfGroup(int tierIndex, int rankGroup);
  static Prize PrizeOfRank(int tierIndex, int rankIndex);

  static bool IsTier(int tierIndex) { return tierIndex >= 0 && tierIndex < kTiers; }
  static bool IsRank(int rankIndex) { return rankIndex >= 0 && rankIndex < PlayersInTournament; }
  static bool RankIndexIsPromotion(int rankIndex) { return rankIndex < TopPromotionsCount; }
  static bool RankIndexIsDemotion(int rankIndex) {
    return rankIndex >= PlayersInTournament - BottomDemotionsCount;
  }
  static bool TierIndexCanPromote(int tierIndex) { return tierIndex > 0; }
  static bool TierIndexCanDemote(int tierIndex) { return tierIndex < kTiers - 1; }
  static bool MovesUp(int tierIndex, int rankIndex);
  static bool MovesDown(int tierIndex, int rankIndex);

  // These take the nearest tier for one that there is not.
  static std::string_view NameOfTier(int tierIndex);
  static std::string GetLocalizedTierNameForTierName(std::string_view tierName);
  static std::string_view GetHexColorForTier(int tierIndex);
  static std::string GetFormattedColorizedTierName(int tierIndex);
};
