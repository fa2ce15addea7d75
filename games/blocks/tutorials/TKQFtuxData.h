#pragma once
// What the rest of the game asks about tutorials: whether a power-up is free because its step
// shows, which step explains a goal, and the three curated boards, which are switched off.

#include "games/blocks/goals/Goal.h"
#include "games/blocks/powerups/PowerUpType.h"
#include "games/blocks/tutorials/FtuxId.h"

namespace Tessarock {

struct Level;
struct LevelRef;

class TKQFtuxData {
 public:
  static constexpr int TUTORIAL_CHAPTER_ID = 0;
  static constexpr int INITIAL_PLAYER_LEVEL_FTUX = 1;

  static bool IsFreeTutorialPowerupAvailable(PowerUpType powerupType);
  static FtuxId StepOfGoal(Goal::GoalType goalType);  // NONE for one without

  // ---- curated levels ----
  static int& PlayerFtuxLevel;  // the one that is due
  static int MaxFtuxLevel();
  static bool IsEligibleForCuratedFtuxLevels(int) { return false; }
  static Level CreateFtuxLevel(const LevelRef& ftuxLevelRef);
  static void AdvanceFtuxLevel();  // after a win; the last one records all three steps
};

}  // namespace Tessarock
