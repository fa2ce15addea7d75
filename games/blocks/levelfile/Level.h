#pragma once
// One level, fully built: its board as it stands, its goals with their progress, the pieces in the
// tray. The level manager makes it, play changes it, and its text is the saved game.

#include "games/blocks/board/GameMode.h"
#include "games/blocks/board/GridLayout.h"
#include "games/blocks/board/LevelMechanic.h"
#include "games/blocks/goals/Goal.h"

#include <memory>

namespace Tessarock {

// One slot of the tray.
struct ShapeInfoData {
  int shapeId = 0;
  BlockColorType shapeColor = BlockColorType::None;

  bool operator==(const ShapeInfoData&) const = default;
};

struct Level {
  GameMode gameMode = GameMode::Challenge;
  int levelId = 0;  // -10 in Zen
  std::vector<Goal> goals;
  PlayerGridLayout gridLayout;
  std::vector<BlockColorType> colorsRemoved;  // that are not dealt
  std::vector<ShapeInfoData> usableShapeIds;  // empty before the first deal
  std::vector<LevelMechanicMetadata> additionalMechanics;

  // None, with an error in the log, when the text is no level that could be played.
  static std::shared_ptr<Level> Parse(std::string_view text);
  std::string ToString() const;
  void SetUsableShapeData(int slot, int shapeId, BlockColorType shapeColor);

  bool operator==(const Level&) const = default;
};

}  // namespace Tessarock
