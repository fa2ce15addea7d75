/*
 * Turns the place of a dragged piece into board cells and decides what letting go will do. DragTo
 * either sinks the piece into the trash or moves it and calls Aim, which lights the cells found by
 * CanPlaceAtCurrentWorldPos. On release CanResolveAction reads that result, ResolveAction lays the
 * blocks and Consume uses the trash power-up for a discard. highlightedCells and
 * gridBlocksUnderShapeBlocks carry the last test over to the release, so LayBlocks depends on a
 * successful Aim before it.
 */
#include "games/blocks/pieces/GridPlaceableShapeInfo.h"

#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/powerups/TKQTrashShapeButton.h"
#include "games/blocks/screens/TKQGameplayUIController.h"
#include "ui/audio/Play.h"

namespace Tessarock {

DESCRIBE(GridPlaceableShapeInfo, ShapeInfo) {}
DESCRIBE(FillShapeInfo, GridPlaceableShapeInfo) {}

void GridPlaceableShapeInfo::InitBlockList() {
  ShapeInfo::InitBlockList();
  // One entry for each block, in the same order, as the test and LayBlocks index both lists alike.
  gridBlocksUnderShapeBlocks.assign(ShapeBlocks.size(), nullptr);
}

// The scale is relative to the piece's first parent. A cell 80 high on a board at world scale 1
// and a block 40 high under a parent at world scale 1 give 2.
Vec2 GridPlaceableShapeInfo::DragScale() const {
  const GameBoardGenerator& board = *GameBoardGenerator::Instance();
  const float cell = board.BlockHeight() * ScaleBelow(board.blocksContainer);
  return Vec2{1, 1} * (cell / (FirstBlock().block->height() * ScaleBelow(originalParentTransform)));
}

// ---- aiming ----

Vec2 GridPlaceableShapeInfo::Middle() const {
  // Three columns by one row give (1, 0), and (0, 1) after a quarter turn.
  const bool upright = RotationHeading() % 2 == 0;
  const Extent box = blockGridCountUnrotated;
  return Vec2{float((upright ? box.columns : box.rows) - 1),
              float((upright ? box.rows : box.columns) - 1)} /
         2;
}

// The place is rounded once for all blocks. Probed one by one, they could disagree on the line
// between two cells, or while the piece still grows, and lay another shape than the one held.
bool GridPlaceableShapeInfo::CanPlaceAtCurrentWorldPos(Cells& fittingBlocks) {
  fittingBlocks.clear();
  const GamePlay& game = *GamePlay::Instance();
  if (!game.GridCellsInteractable) return false;
  // A piece of three columns and one row at (4.3, 2.1) has its corner at (3.3, 2.1), which rounds
  // to column 3 and row 2, so it covers columns 3 to 5.
  const Vec2 corner = GameBoardGenerator::Instance()->ToGrid(object()->worldPosition()) - Middle();
  const int left = int(std::floor(corner.x + 0.5f)), top = int(std::floor(corner.y + 0.5f));

  bool fits = true, lands = false;
  for (size_t i = 0; i < ShapeBlocks.size(); ++i) {
    const ShapeBlock& block = ShapeBlocks[i];
    GridCell* const cell =
        game.CellAt(top + block.rowIDOrientated, left + block.columnIDOrientated);
    gridBlocksUnderShapeBlocks[i] = cell && cell->isOn ? cell : nullptr;
    if (!gridBlocksUnderShapeBlocks[i]) {
      fits &= allowPartialFit;
      continue;
    }
    fittingBlocks.push_back(cell);
    // A concealed block adds its cell to the result but does not need it free, and it does not by
    // itself make the piece land.
    if (block.concealed()) continue;
    fits &= ignoreFilled || cell->CanBeFilled();
    lands = true;
  }
  if (!fits || !lands) fittingBlocks.clear();
  return !fittingBlocks.empty();
}

void GridPlaceableShapeInfo::HighlightCellsMarkedByShape(const Cells& targetBlocks) {
  for (GridCell* const cell : targetBlocks)
    if (std::ranges::count(highlightedCells, cell, &Ref<GridCell>::get) == 0)
      highlightedCells.push_back(cell);
  for (GridCell* const cell : HighlightedCells()) cell->SetHighlight(colorData);
}

void GridPlaceableShapeInfo::StopHighlighting() {
  for (GridCell* const cell : HighlightedCells()) cell->StopHighlighting();
  highlightedCells.clear();
}

Cells GridPlaceableShapeInfo::HighlightedCells() const {
  Cells cells;
  for (GridCell* const cell : highlightedCells)
    if (cell) cells.push_back(cell);
  return cells;
}

void GridPlaceableShapeInfo::Aim() {
  StopHighlighting();
  if (Cells cells; CanPlaceAtCurrentWorldPos(cells)) HighlightCellsMarkedByShape(cells);
}

void GridPlaceableShapeInfo::DragTo(Vec2 finger) {
  TKQTrashShapeButton* const trash = TrashAt(finger);
  // The piece sinks only on the way in, and while the finger stays over the trash it no longer
  // follows. Leaving brings back activeScale, and that also stops the sinking.
  const bool wasOverTrash = std::exchange(isMarkedForDiscard, trash != nullptr);
  if (trash) {
    if (!wasOverTrash) SinkInto(*trash);
    return;
  }
  if (wasOverTrash) DoSimpleScale(activeScale, 0.05f);
  ShapeInfo::DragTo(finger);
  Aim();
}

// ---- the trash ----

TKQTrashShapeButton* GridPlaceableShapeInfo::TrashAt(Vec2 finger) const {
  if (!IsFromTray() || GamePlay::Instance()->CurrentGameMode() == GameMode::Zen) return nullptr;
  const auto* const screen = TKQGameplayUIController::Instance();
  TKQTrashShapeButton* const trash = screen ? screen->buttonPowerupTrash.get() : nullptr;
  // The finger is tested and not the piece, which rides above it.
  const bool over =
      trash && trash->BlockRaycasts() && trash->HitboxDragIn()->worldRect().Contains(finger);
  return over ? trash : nullptr;
}

void GridPlaceableShapeInfo::SinkInto(TKQTrashShapeButton& trash) {
  StopHighlighting();
  StopMoving();
  shapeAnimSeq = Sequence(this)
                     .Append(Tween::MoveWorld(object(), trash.object()->worldPosition(), 0.25f))
                     .Join(Tween::Scale(object(), 0, 0.25f));
  trash.Wiggle();
}

void GridPlaceableShapeInfo::Discard() {
  PlaySound("BlocksTrash");
  GamePlay::Instance()->UsePowerup(PowerUpType::Trash, false);
}

// ---- letting go ----

void GridPlaceableShapeInfo::OnPointerUp(const Pointer& pointer) {
  // Testing again also renews the cells under the blocks, which LayBlocks reads.
  if (!highlightedCells.empty()) Aim();  // another finger may have taken the cells meanwhile
  ShapeInfo::OnPointerUp(pointer);
}

bool GridPlaceableShapeInfo::CanResolveAction() {
  if (isMarkedForDiscard) return GamePlay::Instance()->CanUsePowerup(PowerUpType::Trash);
  return !highlightedCells.empty();
}

void GridPlaceableShapeInfo::Consume() {
  if (isMarkedForDiscard) Discard();
  ShapeInfo::Consume();
}

void GridPlaceableShapeInfo::SnapBackAndReset(Action onComplete) {
  StopHighlighting();
  ShapeInfo::SnapBackAndReset(std::move(onComplete));
  if (std::exchange(isMarkedForDiscard, false))
    GamePlay::Instance()->CanUsePowerup(PowerUpType::Trash, true, 0.25f);
}

// The blocks slide the last bit, from where they were let go into their cells.
void GridPlaceableShapeInfo::LayBlocks() {
  for (size_t i = 0; i < ShapeBlocks.size(); ++i) {
    GridCell* const cell = gridBlocksUnderShapeBlocks[i];
    // Null where a partial fit left a block without a cell.
    if (!cell) continue;
    cell->AddBlockColorFill(colorData.blockColor);
    SceneObject* const block = cell->ChildBlock->object();
    block->SetWorldPosition(ShapeBlocks[i].block->worldPosition());
    Tween::MoveAnchored(block, {}, 0.08f);
  }
}

// ---- the ordinary piece ----

void FillShapeInfo::OnTap() {
  PlaySound("BlocksTurn");
  RotateShape(true, false);
  GamePlay::Instance()->NotifyShapeRotated(this);
}

// A piece over the trash lays nothing; Consume uses the power-up for it.
void FillShapeInfo::ResolveAction() {
  if (isMarkedForDiscard) return;
  PlaySound("BlocksPlace");
  LayBlocks();
}

}  // namespace Tessarock
