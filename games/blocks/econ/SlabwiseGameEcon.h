#pragma once
// The numbers of the block puzzle: how chapters are made, what power-ups and lives cost, when the
// game goes easy on a player, what Zen scores. The knobs overwrite some of them.

#include "app/econ/GameEcon.h"
#include "games/blocks/board/GameMode.h"
#include "games/blocks/board/LevelMechanic.h"
#include "games/blocks/goals/Goal.h"
#include "games/blocks/powerups/PowerUpType.h"

#include <map>
#include <vector>

namespace Tessarock {

class GridLayoutDefinitions;

struct GoalWeight {
  Goal::GoalType type{};
  int weight = 0;
  int max = 0;                 // levels of one chapter
  bool gridObjective = false;  // may be a level's first goal
  int themeWeight = 0;
};

struct MechanicWeight {
  MechanicType type{};
  int weight = 0;
  int max = 0;  // levels of one chapter
};

struct LineClearBonus {
  int ln = 0;  // lines at once
  int bn = 0;  // points
};

class SlabwiseGameEcon : public GameEcon {
 public:
  static SlabwiseGameEcon* Instance();

  KnobTable Knobs() override;

  const GridLayoutDefinitions& gridLayoutDefinitions() const;
  Decimal ChapterClearedReward() const;
  Decimal GetPowerupCost(PowerUpType type) const;
  int GetPowerupTutorialLevel(PowerUpType type) const;
  int GetPowerupUsageThresholdForPlayer() const;  // Nothing calls this yet.
  bool IsEasyMode() const;                        // only pieces that fit are dealt
  const std::vector<int>& GetAllowedShapeIdsForMode(GameMode gameMode) const;

  // ---- generated chapters ----
  int normalGridsPerChapter = 3;
  int levelsPerChapter = 10;
  int jellyLevelsPerChapter = 8, stoneLevelsPerChapter = 5;
  float jellyLevelIncrement = 0, stoneLevelIncrement = 0.25f;
  int goalRequirementIncrement = 0;
  // Targets in levels of one, two, three and four goals.
  std::map<Goal::GoalType, std::vector<int>> goalRequirements = {
      {Goal::GoalType::ClearColumns, {10, 10, 10, 10}},
      {Goal::GoalType::ClearRows, {10, 10, 10, 10}},
      {Goal::GoalType::RemoveBlocks, {25, 20, 15, 15}},
      {Goal::GoalType::ClearJellies, {}},
      {Goal::GoalType::ClearStones, {}}};
  FilledList<int> goalQuantityArray = {2, 2, 2, 3, 3, 3, 3, 4, 4, 4};
  int maxGoalQuantity = 4, goalQuantityIncrement = 1;
  std::vector<int> colorRemovalChance = {50, 25, 10, 5};
  int noThemeMechanicWeight = 100, themeMechanicWeightMultiplier = 100;
  std::vector<GoalWeight> goalWeights = {{Goal::GoalType::ClearJellies, 100, 10, true, 65},
                                         {Goal::GoalType::ClearStones, 80, 8, true, 65},
                                         {Goal::GoalType::ClearRows, 100, 5},
                                         {Goal::GoalType::ClearColumns, 100, 5},
                                         {Goal::GoalType::RemoveBlocks, 100, 5},
                                         {Goal::GoalType::RemoveBlocks, 50, 3},
                                         {Goal::GoalType::RemoveBlocks, 25, 2}};
  std::vector<MechanicWeight> additionalMechanicWeights = {
      {MechanicType::Loops, 25, 3},
      {MechanicType::RewardBlockCoins, 10, 4},
      {MechanicType::RewardBlockHearts, 10, 3}};
  int noAdditionalMechanicsWeight = 100;

  // ---- power-ups ----
  Decimal powerupCostTrash = 60, powerupCostBomb = 60, powerupCostFill = 60;
  int powerupTrashTutorialLevel = 4, powerupBombTutorialLevel = 6, powerupFillTutorialLevel = 11;
  int powerupUsageThresholdNonPurchaser = 3;
  int powerupUsageThresholdOneTimePurchaser = 5;
  int powerupUsageThresholdPurchaser = 10;
  float bombBlockAPChance = 0.5f, rainbowBlockAPChance = 0.5f;  // percent for each piece dealt

  // ---- lives ----
  int maxPlayerLives = 5;
  float lifeRechargeTimeMins = 15;
  Decimal maxLivesCost = 195;
  int lifePenaltyGameOver = 1;

  // ---- pieces ----
  int ftuxEasyModeLevels = 7, failedAttemptsBeforeEasyMode = 3;
  int ftuxPieceListEndLevel = 20;
  std::vector<int> allowedShapeIdsChallengeModeFtux = {1,  2,  3,  5,  6,  7,  9, 10,
                                                       11, 12, 13, 14, 15, 16, 17};
  std::vector<int> allowedShapeIdsChallengeMode = {1,  2,  3,  5,  6,  7,  9,  10, 11, 12, 13, 14,
                                                   15, 16, 17, 23, 24, 25, 26, 27, 28, 29, 30};
  std::vector<int> allowedShapeIdsZenMode = {0,  1,  2,  3,  4,  5,  6,  7,  8, 9,
                                             10, 11, 12, 13, 18, 19, 20, 21, 22};

  // ---- Zen ----
  int zenBaseScorePerBlock = 1;
  std::vector<LineClearBonus> zenLineClearScoreBonus = {{3, 35}, {4, 88}, {5, 105}, {6, 120}};

  bool displaySkipTutorial = true;
  int skipTutorialLevel = 3;  // where skipping leads
  int dailyBonusUnlockLevel = 13;
};

}  // namespace Tessarock
