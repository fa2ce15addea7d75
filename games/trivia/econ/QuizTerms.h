#pragma once
// The small records and enumerations in which the trivia economy speaks.

#include "engine/data/Names.h"
#include "features/cardpick/ChestType.h"

// The name of each is that of its folder of questions.
enum class QZRCategoryID { General, Entertainment, Sports };
ENUM_NAMES(QZRCategoryID, General, Entertainment, Sports)

enum class QZRExpertRarites { Common = 1, Uncommon, Rare, Epic };
ENUM_NAMES(QZRExpertRarites, Common, Uncommon, Rare, Epic)

enum class QZRPowerupType { REMOVE_WRONG_ANSWERS, REROLL_QUESTION, ASK_EXPERT };
ENUM_NAMES(QZRPowerupType, REMOVE_WRONG_ANSWERS, REROLL_QUESTION, ASK_EXPERT)

struct QZRReward {
  enum class RewardType { COIN, GEM };
  using enum RewardType;

  RewardType rewardType;
  int rewardAmount;
};

struct QZRQotdEcon {
  int unlockLevel = 6;  // below 0: off
  QZRReward normalReward{QZRReward::COIN, 40};
  QZRReward bonusReward{QZRReward::GEM, 20};
};

struct QZRCategoryRankInfo {
  int goal;    // right answers since the rank before
  int reward;  // coins
};

struct TriviaPursuitEcon {
  int requirement = 3;  // quizzes in each of the three categories
  QZRReward reward{QZRReward::GEM, 120};
  int rerollCost = 25;
  int minInterval = 2, maxInterval = 6;  // levels until one of them is offered again
};

struct TriviaMastersEcon {
  int requirement = 15;  // tokens
  QZRReward reward{QZRReward::GEM, 150};
  int minInterval = 2, maxInterval = 4;  // levels until a category is marked again
};

struct StarChampionshipTier {
  int tierIndex;
  int goal;    // stars
  int reward;  // gems
  bool isTopTier = false;
};
