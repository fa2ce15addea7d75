#pragma once
// One game of the block puzzle: starts it, says whether a piece fits, clears full lines, counts the
// goals and charges for power-ups. Screens, tutorials and the save learn of play by its events.

#include "app/KestrelSingleton.h"
#include "games/blocks/board/GridCell.h"
#include "games/blocks/levelfile/Level.h"
#include "games/blocks/powerups/PowerUpType.h"

#include <memory>

namespace Tessarock {

class ShapeInfo;

class GamePlay : public KestrelSingleton<GamePlay> {
 public:
  using Lines = std::vector<Cells>;

  static int& currentLevelFailCount;  // restarts since the last win

  std::vector<Ref<GridCell>> cellGrid;   // holes too, row by row
  Ref<SceneObject> floatingShapesLayer;  // holds a piece while it is dragged
  std::shared_ptr<Level> currentLevel;   // none before the first start
  bool GridCellsInteractable = false;

  Event<const Level&> OnLevelDataInitialized;
  Event<ShapeInfo*> OnShapePlaced;  // destroyed already, but readable during the call
  Event<ShapeInfo*> OnShapeRotated;
  Event<bool> OnShapesChecked;          // whether any piece on offer fits
  Event<const Lines&> OnBlocksCleared;  // after every move, also without a line
  Event<> OnGoalProgressUpdated;
  Event<bool> OnPowerupMode;  // a power-up is taken up, or put back
  Event<PowerUpType> OnPowerupUsed;
  Event<bool> OnGameOver;  // won

  void Init(GameMode mode);  // goes on with the saved game, if there is one
  void Restart();
  GameMode CurrentGameMode() const;
  Level* CurrentLevel() const { return currentLevel.get(); }
  // Until it is won, or over in Zen. A lost level goes on: the player may choose to keep playing.
  bool IsRunning() const { return running_; }
  GridCell* CellAt(int row, int column) const;  // none beyond the board

  // ---- pieces ----
  bool CanPlaceShape(const ShapeInfo* blockShape, Cells& fittingBlocks) const;
  bool CheckShapeCanPlace(const GridCell& placingCell, const ShapeInfo* placingBlockShape,
                          Cells& fittingBlocks) const;
  void NotifyShapePlaced(ShapeInfo* shape);
  void NotifyShapeRotated(ShapeInfo* shape);

  // ---- lines ----
  void CheckBoardStatus();
  bool IsRowCompletelyFilled(int rowID, Cells& rowList) const;
  bool IsColumnCompletelyFilled(int columnID, Cells& colList) const;
  void BreakAllCompletedLines(const Lines& breakingRows, const Lines& breakingColumns);
  void BreakThisLine(const Cells& breakingLine, float animationDelay);
  void UpdateGoalProgress(const Cells& clearedBlocks,
                          bool skipRowColumnCheck);  // before they clear
  void GameOver(bool success);

  // ---- power-ups ----
  bool CanUsePowerup(PowerUpType powerupType, bool showStoreIfOOC = false, float oocDelay = 0);
  void UsePowerup(PowerUpType powerupType, bool freeUsage);  // ask CanUsePowerup first

  // ---- for testers ----
  void HackGameOver(bool success) { GameOver(success); }
  void HackRefreshCurrentLevel();
  void HackQuickGoNextLevel();

 private:
  std::shared_ptr<Level> boardLevel_;  // that the cells point into
  bool running_ = false;
};

inline GamePlay& Game() {
  return *GamePlay::Instance();
}

}  // namespace Tessarock
