#pragma once
// What a Challenge level asks for. It is won when each of its goals has reached its target.

#include "games/blocks/board/BlockColor.h"

namespace Tessarock {

struct Goal {
  enum class GoalType { None, ClearColumns, ClearRows, RemoveBlocks, ClearJellies, ClearStones };

  Goal() = default;
  Goal(GoalType type, int target, BlockColorType color = BlockColorType::None)
      : goalType(type), targetValue(target), goalColorValue(color) {}

  GoalType goalType = GoalType::None;
  int targetValue = 0;
  int currentValue = 0;  // may pass the target
  BlockColorType goalColorValue = BlockColorType::None;

  int left() const { return std::max(0, targetValue - currentValue); }

  static bool IsUnlocked(GoalType) { return true; }
  // Its target is the number of such things on the board.
  static bool IsGoalGridObjective(GoalType type) {
    return type == GoalType::ClearJellies || type == GoalType::ClearStones;
  }
  static bool IsGoalColorBased(GoalType type) { return type == GoalType::RemoveBlocks; }

  bool operator==(const Goal&) const = default;
};

// A goal as a chapter describes it.
struct GoalRef {
  Goal::GoalType goalType = Goal::GoalType::None;
  int targetValue = 0;

  bool operator==(const GoalRef&) const = default;
};

}  // namespace Tessarock

ENUM_NAMES(Tessarock::Goal::GoalType, None, ClearColumns, ClearRows, RemoveBlocks, ClearJellies,
           ClearStones)
