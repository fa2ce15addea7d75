#pragma once
// The five boards of snakes and ladders, and the tables from which their spaces and gifts pay. The
// pawn is moved, and the board is drawn, from the same definitions.

#include "app/econ/GiftRewards.h"
#include "engine/scene/World.h"

namespace SnakesAndLaddersEvent {

// Upwards a ladder, downwards a snake.
struct NumberSpaceConnectionDefinition {
  int Number, NumberConnected;
};

struct BoardSpace {
  int Number = 0;  // from 1
  int NumberConnected = -1;
  bool IsRewardSpace = false;
};

struct BoardDefinition {
  static constexpr int COLS_PER_ROW = 6;

  BoardDefinition(int spaces, const std::vector<int>& rewardSpaces,
                  const std::vector<NumberSpaceConnectionDefinition>& connections);
  int GetRows() const { return MaxSpaceCount / COLS_PER_ROW; }
  // Nothing calls this yet.
  bool Equals(const BoardDefinition& other) const { return MaxSpaceCount == other.MaxSpaceCount; }
  const BoardSpace& Space(int number) const { return BoardSpaces.at(number - 1); }

  int MaxSpaceCount;
  std::vector<BoardSpace> BoardSpaces;
};

struct Econ {
  using TypeChances = std::vector<GiftRewardTypeChance>;
  using AmountChances = std::vector<GiftRewardAmountChance>;

  // The first two follow the data of the latest event that names them.
  static constexpr int kUsualDiceRolls = 20, kUsualInterval = 3;
  static inline int& DefaultDiceRolls = PerWorld(kUsualDiceRolls);
  static inline int& DiceRollLevelInterval = PerWorld(kUsualInterval);
  static constexpr int StarterDicePackDurationInMinutes = 15;

  static const std::vector<BoardDefinition> BoardDefinitions;

  static const TypeChances BoardSpaceRewardTypeChancesData;
  static const AmountChances RewardSpaceCoinAmountChances, RewardSpaceDiceRollAmountChances,
      RewardSpaceGoldenCurrencyAmountChances;

  static const std::vector<TypeChances> BoardGiftRewardTypeChances;  // one list a board
  static const std::vector<GiftRewardTier> BoardGiftCoinRewardTiers;
  static const AmountChances BoardGiftRewardFoodAmountChances, BoardGiftRewardDiceRollAmountChances,
      DailyBonusDiceRollAmountChances;
  static GiftRewardSource GiftOfBoard(int index);
};

}  // namespace SnakesAndLaddersEvent
