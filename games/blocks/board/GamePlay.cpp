/*
 * Runs a game of blocks from loading a level to its end. Init takes a saved level or a new one and
 * builds board and tray from it. Placing a piece leads, at the end of the frame, to
 * CheckBoardStatus, which gathers full lines, breaks them, counts them towards the goals, and then
 * either wins the level or refills the tray and saves. The flag running_ guards this path and is
 * set once level, board and tray are ready. Power-ups are first asked about with CanUsePowerup and
 * then booked with UsePowerup.
 */
#include "games/blocks/board/GamePlay.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "common/Extensions.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/World.h"
#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levels/LevelManager.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/save/GameProgressManager.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessageFlyout.h"
#include "ui/saves/SaveNotice.h"

namespace Tessarock {

DESCRIBE(GamePlay, Component) {
  REQUIRED(floatingShapesLayer);
}

int& GamePlay::currentLevelFailCount = PerWorld(0);

// ---- the start ----

static std::shared_ptr<Level> NewLevel(GameMode mode) {
  SlabwisePlayer& player = *SlabwisePlayer::Instance();
  // Reached when no save was found, so a resumed game keeps its counts and score.
  player.currentRotationsUsed[mode] = 0;
  player.rotationPrompted[mode] = false;
  if (mode == GameMode::Zen) player.zenModePiecesPlacedCurrent = player.zenModeScoreCurrent = 0;

  const std::shared_ptr<Level> level = LevelManager::Instance()->GetGameLevel(mode);
  if (level && mode == GameMode::Challenge && level->levelId == 1) {
    // Together they fill the lowest row, once the last is turned.
    level->SetUsableShapeData(0, 3, BlockColorType::Color1);
    level->SetUsableShapeData(1, 2, BlockColorType::Color4);
    level->SetUsableShapeData(2, 15, BlockColorType::Color2);
  }
  return level;
}

void GamePlay::Init(GameMode mode) {
  SaveNotice::BeforeLevel();
  // Cleared first, so that a mode without any level leaves the game stopped instead of running on
  // the old one.
  running_ = false;
  currentLevel = nullptr;
  std::shared_ptr<Level> level = GameProgressManager::LoadSavedGame(mode);
  if (!level) level = NewLevel(mode);
  if (!level) return;

  // The cells point into this level's layout. HackRefreshCurrentLevel may replace currentLevel
  // while they stand, so boardLevel_ holds on to the level they were built from.
  boardLevel_ = currentLevel = level;
  GameBoardGenerator::Instance()->GenerateBoard(level->gridLayout);
  if (SlabwisePlayer::Instance()->IsFTUXGameLevels())
    for (GridCell* const cell : cellGrid)
      cell->isInteractable = cell->blockData->breaksRequired != -1;
  // Comes after the board, because whether a piece fits is judged by the cells in cellGrid.
  BlockShapeSpawner::Instance()->Init(level->usableShapeIds);
  running_ = GridCellsInteractable = true;
  OnLevelDataInitialized(*level);
}

void GamePlay::Restart() {
  // Kept in a local because Init clears currentLevel. The save has to go first, or Init would load
  // it again.
  const GameMode mode = CurrentGameMode();
  if (mode == GameMode::None) return;
  GameProgressManager::ClearProgress(mode);
  Init(mode);
}

GameMode GamePlay::CurrentGameMode() const {
  return currentLevel ? currentLevel->gameMode : GameMode::None;
}

GridCell* GamePlay::CellAt(int row, int column) const {
  const int columns = boardLevel_ ? boardLevel_->gridLayout.columnCount : 0;
  // The column needs its own bound: with 8 columns, row 2 and column 8 would give index 24, which
  // is row 3, column 0. A row too far down is caught by the size of the grid. Cells that are off
  // are returned as well.
  if (row < 0 || column < 0 || column >= columns) return nullptr;
  const auto index = size_t(row * columns + column);
  return index < cellGrid.size() ? cellGrid[index].get() : nullptr;
}

// ---- pieces ----

bool GamePlay::CanPlaceShape(const ShapeInfo* blockShape, Cells& fittingBlocks) const {
  fittingBlocks.clear();
  // Stops at the first cell that works and leaves the cells of that fit in the list. If nothing
  // fits, the list is empty.
  return std::ranges::any_of(cellGrid, [&](const GridCell* cell) {
    return cell->CanBeFilled() && CheckShapeCanPlace(*cell, blockShape, fittingBlocks);
  });
}

bool GamePlay::CheckShapeCanPlace(const GridCell& placingCell, const ShapeInfo* placingBlockShape,
                                  Cells& fittingBlocks) const {
  fittingBlocks.clear();
  // No shape counts as fitting, with an empty list.
  if (!placingBlockShape) return true;
  const ShapeInfo& shape = *placingBlockShape;
  for (const ShapeBlock& block : shape.ShapeBlocks) {
    if (block.concealed()) continue;
    // Positions are taken relative to the first block, which lands on placingCell. With the anchor
    // at (1, 0) and the cell at (4, 3), a block at (2, 1) falls on (5, 4).
    const ShapeBlock& anchor = shape.FirstBlock();
    GridCell* const cell =
        CellAt(placingCell.rowId + block.rowIDOrientated - anchor.rowIDOrientated,
               placingCell.columnId + block.columnIDOrientated - anchor.columnIDOrientated);
    // Shapes that allow a partial fit may hang over the edge; blocks out there are left out of the
    // list.
    if (!cell && shape.allowPartialFit) continue;
    if (!cell || !(cell->CanBeFilled() || shape.ignoreFilled)) {
      // Drops the cells found so far, so a failure never leaves half a fit behind.
      fittingBlocks.clear();
      return false;
    }
    fittingBlocks.push_back(cell);
  }
  return true;
}

void GamePlay::NotifyShapePlaced(ShapeInfo* shape) {
  // Listeners hear of the piece before lines are looked for, as the check waits until the end of
  // the frame.
  OnShapePlaced(shape);
  DelayedCallEndOfFrame(this, {this, &GamePlay::CheckBoardStatus});
}

void GamePlay::NotifyShapeRotated(ShapeInfo* shape) {
  BlockShapeSpawner::Instance()->CheckIfAvailableShapesArePlaceable();
  SlabwisePlayer::Instance()->IncrementCurrentRotationsUsed(CurrentGameMode(), 1);
  OnShapeRotated(shape);
}

// ---- lines ----

void GamePlay::CheckBoardStatus() {
  // The game may have ended between the placing and this delayed call. While running_ holds,
  // currentLevel is set.
  if (!running_) return;
  Lines rows, columns;
  Cells line;
  // Rows and columns are all collected before any is broken, so a cell where two full lines cross
  // counts for both.
  for (int row = 0; row < currentLevel->gridLayout.rowCount(); ++row)
    if (IsRowCompletelyFilled(row, line)) rows.push_back(line);
  for (int column = 0; column < currentLevel->gridLayout.columnCount; ++column)
    if (IsColumnCompletelyFilled(column, line)) columns.push_back(line);
  // Called even without a full line, since refilling the tray and saving happen there too.
  BreakAllCompletedLines(rows, columns);
}

static bool IsFull(const std::vector<Ref<GridCell>>& grid, int GridCell::*axis, int id,
                   Cells& line) {
  line.clear();
  for (GridCell* const cell : grid) {
    // The member pointer picks row or column, so one loop serves both. Cells that are off do not
    // stand in the way of a full line, but a line made up of nothing else is not full.
    if (cell->*axis != id || !cell->isOn) continue;
    if (!cell->isFilled()) return false;
    line.push_back(cell);
  }
  return !line.empty();
}

bool GamePlay::IsRowCompletelyFilled(int rowID, Cells& rowList) const {
  return IsFull(cellGrid, &GridCell::rowId, rowID, rowList);
}

bool GamePlay::IsColumnCompletelyFilled(int columnID, Cells& colList) const {
  return IsFull(cellGrid, &GridCell::columnId, columnID, colList);
}

// Higher for each line more.
static void PlayLineSound(size_t lines) {
  constexpr size_t kNotes = 4;
  // One line plays step 0, four play step 3, and six still play step 3.
  if (lines > 0) PlaySound("BlocksLine", int(std::min(lines, kNotes)) - 1);
}

void GamePlay::BreakAllCompletedLines(const Lines& breakingRows, const Lines& breakingColumns) {
  Lines lines = breakingRows;
  lines.insert(lines.end(), breakingColumns.begin(), breakingColumns.end());
  for (const Cells& row : breakingRows) BreakThisLine(row, 0);
  // Columns start a little later when rows break as well, so the two can be told apart.
  for (const Cells& column : breakingColumns)
    BreakThisLine(column, breakingRows.empty() ? 0 : 0.15f);
  PlayLineSound(lines.size());
  OnBlocksCleared(lines);

  const auto isMet = [](const Goal& goal) { return goal.left() == 0; };
  // Goals matter in Challenge alone. An empty list of goals counts as met. Winning returns before
  // the refill and the save, so the finished board is not stored.
  if (CurrentGameMode() == GameMode::Challenge && std::ranges::all_of(currentLevel->goals, isMet))
    return GameOver(true);
  BlockShapeSpawner::Instance()->FillShapeContainer(true);
  GameProgressManager::SaveGame();
}

void GamePlay::BreakThisLine(const Cells& breakingLine, float animationDelay) {
  // Has to come before the clearing, because progress is counted from blocks that still fill their
  // cells.
  UpdateGoalProgress(breakingLine, false);
  for (size_t i = 0; i < breakingLine.size(); ++i)
    breakingLine[i]->ClearCell(true, animationDelay + float(i) * 0.03f, false);
}

// Tells how far one set of cells moves one goal. Line goals gain at most 1 and need the set to be
// a real line; the others count cells or blocks.
static int ProgressOf(const Goal& goal, const Cells& cells, bool areALine) {
  const auto blocks = [&](auto counts) {
    return int(std::ranges::count_if(cells, [&](const GridCell* cell) {
      return cell->isFilled() && counts(*cell->ChildBlock);
    }));
  };
  switch (goal.goalType) {
    case Goal::GoalType::None:
      return 0;
    case Goal::GoalType::ClearRows:
      return areALine && cells.front()->rowId == cells.back()->rowId;
    case Goal::GoalType::ClearColumns:
      return areALine && cells.front()->columnId == cells.back()->columnId;
    case Goal::GoalType::ClearJellies:
      return int(std::ranges::count_if(cells, &GridCell::hasDot));
    case Goal::GoalType::ClearStones:
      return blocks([](const Block& block) {
        // The first hit on a whole stone earns nothing: with 2 breaks left it is not below the
        // limit, with 1 left it counts.
        return block.hasStone() && block.breaksRequired() < Block::STONE_BLOCK_BREAK_LIMIT;
      });
    case Goal::GoalType::RemoveBlocks:
      return blocks([&](const Block& block) {
        // A rainbow block counts towards a goal of any colour.
        return block.fillColorType() == goal.goalColorValue ||
               block.fillColorType() == BlockColorType::ColorRainbow;
      });
  }
  return 0;
}

void GamePlay::UpdateGoalProgress(const Cells& clearedBlocks, bool skipRowColumnCheck) {
  if (clearedBlocks.empty()) return;
  bool grew = false;
  for (Goal& goal : currentLevel->goals) {
    const int progress = ProgressOf(goal, clearedBlocks, !skipRowColumnCheck);
    goal.currentValue += progress;
    grew |= progress > 0;
  }
  // One event covers all goals, and it is left out when none has moved.
  if (grew) OnGoalProgressUpdated();
}

void GamePlay::GameOver(bool success) {
  if (!running_) return;  // a level is won only once
  if (success) currentLevelFailCount = 0;
  // A failed Challenge level keeps running, so play can go on after it, and a further failure is
  // reported again. Zen stops at its end.
  if (success || CurrentGameMode() == GameMode::Zen) running_ = GridCellsInteractable = false;
  OnGameOver(success);
}

// ---- power-ups ----

static Price PriceOf(PowerUpType type) {
  // Indexed by the value of PowerUpType, so a new type needs its entry at the matching place.
  constexpr const char* kSources[] = {"Trash Powerup", "Bomb Powerup", "Rainbow Powerup"};
  return {.amount = SlabwiseGameEcon::Instance()->GetPowerupCost(type),
          .source = kSources[static_cast<size_t>(type)],
          .helpsIn = std::string(GameProgressManager::GetPrefKeyForMode(Game().CurrentGameMode()))};
}

static void TellThatNothingFits() {
  const bool hasBomb = Game().currentLevel->levelId >=
                       SlabwiseGameEcon::Instance()->GetPowerupTutorialLevel(PowerUpType::Bomb);
  WGMessageFlyout::Tell(hasBomb ? "New pieces won't fit here either. A bomb makes room!"
                                : "New pieces won't fit here either.");
}

bool GamePlay::CanUsePowerup(PowerUpType powerupType, bool showStoreIfOOC, float oocDelay) {
  // Asked before anything about cost: new pieces that would not fit either make even a free trash
  // pointless.
  if (powerupType == PowerUpType::Trash && !BlockShapeSpawner::Instance()->AnyPieceWouldFit()) {
    if (showStoreIfOOC) TellThatNothingFits();
    return false;
  }
  if (SlabwisePlayer::Instance()->IsFreePowerupAvailable(powerupType) ||
      TKQFtuxData::IsFreeTutorialPowerupAvailable(powerupType))
    return true;
  const Price price = PriceOf(powerupType);
  if (price.CanPay()) return true;
  // The answer stays false even though the store will open, so the caller has to ask again after a
  // purchase. The lambda holds its own copy of the price because it runs later.
  if (showStoreIfOOC)
    After(oocDelay, "store", [price] { WGStoreProxy::Affords(price, PurchasePoint::current); });
  return false;
}

void GamePlay::UsePowerup(PowerUpType powerupType, bool freeUsage) {
  SlabwisePlayer& player = *SlabwisePlayer::Instance();
  const bool taught = TKQFtuxData::IsFreeTutorialPowerupAvailable(powerupType);
  // Asked before this use is counted, or the first trash would never be free.
  const bool free = taught || freeUsage || player.IsFreePowerupAvailable(powerupType);
  // A use that a tutorial gives away is left out of the level's count per type, yet it still
  // counts in the totals below.
  player.levelPowerupUsed[powerupType] += taught ? 0 : 1;
  ++player.lifetimePowerupUsed;
  ++player.chapterPowerupUsed;
  if (free) {
    ++player.levelPowerupFreeUsed;
  } else {
    // The balance is not checked here; that is what CanUsePowerup is for, and it should be asked
    // first.
    PriceOf(powerupType).Charge();
    NotificationCenter::DefaultCenter()->PostNotification(this, "OnHintUsed");
  }
  if (powerupType == PowerUpType::Trash) BlockShapeSpawner::Instance()->MakeTrashHelp();
  OnPowerupUsed(powerupType);
}

// ---- for testers ----

void GamePlay::HackRefreshCurrentLevel() {
  if (CurrentGameMode() == GameMode::None) return;
  // Swaps the level data alone. Board and tray stay as they are until the next Init.
  if (auto fresh = LevelManager::Instance()->GetGameLevel(CurrentGameMode())) currentLevel = fresh;
}

void GamePlay::HackQuickGoNextLevel() {
  // The player's level is raised before the restart, so that Init finds the next level. In Zen
  // this is a plain restart.
  if (CurrentGameMode() == GameMode::Challenge)
    MetaGame().SetPlayerLevel(MetaGame().PlayerLevel() + 1);
  Restart();
}

}  // namespace Tessarock
