#pragma once
// The player of the block puzzle: lives and the clock that brings them back, Zen scores, counts of
// power-ups and turns, and the tutorial steps that are done.

#include "features/lives/PlayerWithLives.h"
#include "games/blocks/board/GameMode.h"
#include "games/blocks/goals/Goal.h"
#include "games/blocks/player/NumberList.h"
#include "games/blocks/powerups/PowerUpType.h"
#include "games/blocks/tutorials/FtuxId.h"

#include <map>

namespace Tessarock {

class SlabwisePlayer : public PlayerWithLives {
 public:
  static SlabwisePlayer* Instance();

  // ---- Zen ----
  int zenModeScoreBest = 0, zenModeScoreCurrent = 0, zenModeScoreLifetime = 0;
  int zenModePiecesPlacedCurrent = 0;

  // ---- power-ups and turns ----
  int lifetimePowerupUsed = 0, chapterPowerupUsed = 0, levelPowerupFreeUsed = 0;
  std::map<PowerUpType, int> levelPowerupUsed;
  int lifetimeRotationsUsed = 0;
  std::map<GameMode, int> currentRotationsUsed;
  std::map<GameMode, bool> rotationPrompted;

  int GetPowerupAmountUsedThisLevel(PowerUpType type) const;
  bool IsFreePowerupAvailable(PowerUpType type) const;  // the first trash of a level
  void IncrementCurrentRotationsUsed(GameMode mode, int stepAmt = 1);

  // ---- levels ----
  int consecutiveGameFails = 0;
  int levelGenJellyLevelsIncrementCount = 0, levelGenStoneLevelsIncrementCount = 0;
  std::map<Goal::GoalType, int> goalRequirementIncrement;
  NumberList computedGoalQuantity;  // the economy's list, as it was at the first start

  // ---- tutorials ----
  int tutorialCompleted = 0;  // a bit for each FtuxId

  bool GetFtuxStatus(FtuxId id) const;
  void SetFtuxStatus(FtuxId id, bool completed);
  bool IsFTUXGameLevels() const;

 protected:
  int MostLives() const override;
  TimeSpan Recharge() const override;
  void TrackLives(std::string_view source, int) override;
  void CreateNewPlayer(const std::string& newId) override;
  void LoadFromLocal() override;
  void TrustServerData(const Json& server) override;

 private:
  void BuildReflectedLists();
};

}  // namespace Tessarock
