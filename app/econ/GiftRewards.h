#pragma once
// The tables from which gifts are drawn: what may be in a gift of each kind, and how much of it.
// The economy holds them; daily rewards and events fill them in (AppConfigs::Defaults) and draw.

#include "engine/data/Decimal.h"
#include "engine/data/Names.h"

#include <map>
#include <vector>

enum class GiftRewardSource {
  DailyBonusRegular,
  DailyBonusPickAnother,
  DailyBonusFTUX,
  ChapterReward,
  DailyChallenge,
  SnakesAndLaddersBoardReward_1,
  SnakesAndLaddersBoardReward_2,
  SnakesAndLaddersBoardReward_3,
  SnakesAndLaddersBoardReward_4,
  SnakesAndLaddersBoardReward_5,
  DailyChallenge_WeeklyReward,
  DailyChallenge_MonthlyReward,
  Tournaments,
  ChapterReward_RewardedVideo,
  LetterBank,
};
ENUM_NAMES(GiftRewardSource, DailyBonusRegular, DailyBonusPickAnother, DailyBonusFTUX,
           ChapterReward, DailyChallenge, SnakesAndLaddersBoardReward_1,
           SnakesAndLaddersBoardReward_2, SnakesAndLaddersBoardReward_3,
           SnakesAndLaddersBoardReward_4, SnakesAndLaddersBoardReward_5,
           DailyChallenge_WeeklyReward, DailyChallenge_MonthlyReward, Tournaments,
           ChapterReward_RewardedVideo, LetterBank)

enum class GiftRewardType {
  COINS,
  PET_FOOD,
  PET_COINS,
  COLLECTABLE_CARD,
  DICE_ROLL,
  GOLDEN_CURRENCY,
  COLLECTION,
};

struct GiftRewardTypeChance {
  GiftRewardType RewardType;
  int Chance;  // percent; each row is drawn by itself
};

struct GiftRewardAmountChance {
  int Amount;
  float Chance;  // its weight among the rows of the list
};

// Who has more coins gets less: the amounts to draw from, for balances from the threshold on.
struct GiftRewardTier {
  Decimal threshold;
  std::vector<int> rewards;
};
using DailyBonusTier = GiftRewardTier;

template <class Row>
using GiftTable = std::map<GiftRewardSource, std::vector<Row>>;
