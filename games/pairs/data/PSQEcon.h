#pragma once
// The prices, times and chances of the picture-pair game. One record, in the game's data (see
// PSQDataController), which the knobs overwrite while the game runs.

#include "app/econ/GameEcon.h"
#include "games/pairs/data/PSQLevel.h"

#include <vector>

namespace KVQ::Pairsnap {

struct PSQDefinedLevelInfo {
  int Height = 0, Width = 0, Time = 0;
  PSQMovementMechanic MovementMechanic{};
  PSQBombMechanic BombMechanic{};
};

struct PSQMovementChance {
  PSQMovementMechanic MovementMechanic{};
  float Chance = 0;
};

struct PSQBombChance {
  PSQBombMechanic BombMechanic{};
  float Chance = 0;
};

struct PSQChestRewards {
  enum class RewardType { Coins, Collection };
  RewardType type = RewardType::Coins;
  int amount = 0;  // of coins
};

// Prices are coins, times are seconds.
struct PSQEcon {
  int DefaultCoins = 500;
  int HintCost = 40, ShuffleCost = 40, ChangeImagesCost = 80;
  int ExtraTimeCost = 120, BombSaveCost = 120;
  int BombTime = 60;
  int IncentizedVideoReward = 15;
  int pUpBonusTime = 30;     // comes with every power-up
  int pUpReminderTime = 60;  // with less on the clock, the screen says so

  std::vector<PSQMovementChance> MovementMechanicChances;
  std::vector<PSQBombChance> BombChances;
  std::vector<PSQDefinedLevelInfo> DefinedLevels;  // the first levels; later ones are drawn

  int ChestRewardTime = 60;
  int LevelPerChestReward = 1, ChestPerLevel = 1;
  int StarsPerVideo = 100;
  int ChestStarReq = 1000;
  std::vector<PSQChestRewards> ChestRewards;

  int LevelPerCollection = 1, CollectionItemPerLevel = 1;
  int CollectionItemTime = 60;
  int UnlockLevelCollections = 5;
  int CollectionDefaultPrize = 40;

  // The group "word_gameplay". Its record begins with what the game ships with.
  void Follow(const Json& knobs);
};

class PSQGameEcon : public GameEcon {
 public:
  void Tune(PSQEcon& econ, const PSQEcon& shipped) const;
};

}  // namespace KVQ::Pairsnap

ENUM_NAMES(KVQ::Pairsnap::PSQChestRewards::RewardType, Coins, Collection)
