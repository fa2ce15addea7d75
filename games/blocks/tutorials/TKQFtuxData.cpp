/*
 * Ties tutorial steps to power-ups, goals and levels. The free power-up follows from the step that
 * TKQFTUXDemoWindow currently shows, so nothing has to be reset when the step ends. The curated
 * part counts PlayerFtuxLevel up to the last level of the tutorial chapter and builds each board
 * from a small text picture.
 */
#include "games/blocks/tutorials/TKQFtuxData.h"

#include "engine/scene/World.h"
#include "games/blocks/levelfile/TKQDataParser.h"
#include "games/blocks/levels/LevelManager.h"
#include "games/blocks/pieces/ShapeInfo.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/tutorials/TKQFTUXDemoWindow.h"

#include <algorithm>

namespace Tessarock {

int& TKQFtuxData::PlayerFtuxLevel = PerWorld(INITIAL_PLAYER_LEVEL_FTUX);

// During POWERUP_BOMB a bomb is free and a fill is not; with no power-up step showing, nothing is.
bool TKQFtuxData::IsFreeTutorialPowerupAvailable(PowerUpType powerupType) {
  switch (TKQFTUXDemoWindow::CurrentFtux()) {
    case FtuxId::POWERUP_TRASH:
      return powerupType == PowerUpType::Trash;
    case FtuxId::POWERUP_BOMB:
      return powerupType == PowerUpType::Bomb;
    case FtuxId::POWERUP_FILL:
      return powerupType == PowerUpType::Fill;
    default:
      return false;
  }
}

// TKQFTUXDemoWindow uses this the other way round, to find the goal icon that belongs to its step.
FtuxId TKQFtuxData::StepOfGoal(Goal::GoalType goalType) {
  using enum Goal::GoalType;
  switch (goalType) {
    case ClearColumns:
      return FtuxId::GOAL_COLUMNS;
    case ClearRows:
      return FtuxId::GOAL_ROWS;
    case RemoveBlocks:
      return FtuxId::GOAL_REMOVEBLOCK;
    case ClearJellies:
      return FtuxId::BLOCKS_DOT;
    case ClearStones:
      return FtuxId::BLOCKS_STONE;
    default:
      return FtuxId::NONE;
  }
}

// ---- curated levels ----

int TKQFtuxData::MaxFtuxLevel() {
  const ChapterRef* const chapter = TKQDataParser::Instance()->TutorialChapter();
  // With no tutorial chapter this is 0, so the first AdvanceFtuxLevel records the steps right
  // away.
  return chapter ? chapter->LastLevel().levelId : 0;
}

void TKQFtuxData::AdvanceFtuxLevel() {
  // With 3 as the last level, two wins lead from 1 to 3; the third records the steps and leaves
  // the level at 3.
  if (PlayerFtuxLevel < MaxFtuxLevel()) {
    ++PlayerFtuxLevel;
    return;
  }
  for (const FtuxId step : {FtuxId::PLAY_LEVEL_1, FtuxId::PLAY_LEVEL_2, FtuxId::PLAY_LEVEL_3})
    SlabwisePlayer::Instance()->SetFtuxStatus(step, true);
}

// Filling the gap completes three rows on the first board, four columns on the second, and two of
// each on the third.
Level TKQFtuxData::CreateFtuxLevel(const LevelRef& ftuxLevelRef) {
  // `#` is filled, `o` the gap for the one piece, and the rest cannot be used.
  static constexpr struct {
    ShapeInfoData piece;
    std::string_view rows[9];
  } kBoards[] = {{{6, BlockColorType::Color5},
                  {".........", ".........", ".........", "####o####", "####o####", "####o####",
                   ".........", ".........", "........."}},
                 {{3, BlockColorType::Color3},
                  {"..####...", "..####...", "..####...", "..####...", "..oooo...", "..####...",
                   "..####...", "..####...", "..####..."}},
                 {{9, BlockColorType::Color4},
                  {"...##....", "...##....", "...##....", "###oo####", "###oo####", "...##....",
                   "...##....", "...##....", "...##...."}}};
  // Ids outside 1 to 3 take the nearest board: 0 gives the first and 5 the third.
  const auto& board = kBoards[std::clamp(ftuxLevelRef.levelId, 1, 3) - 1];
  constexpr ShapeInfoData kEmpty{ShapeInfo::NULL_SHAPE_ID, BlockColorType::None};

  Level level = LevelManager::CreateLevel(ftuxLevelRef);
  // The piece must stay in the middle, as the pointer demo starts from container 1.
  level.usableShapeIds = {kEmpty, board.piece, kEmpty};
  level.gridLayout.gridBlockData.clear();
  for (const std::string_view row : board.rows)
    for (const char node : row)
      level.gridLayout.gridBlockData.push_back(
          {node == '#' ? board.piece.shapeColor : BlockColorType::None, node == '.' ? -1 : 0});
  return level;
}

}  // namespace Tessarock
