/*
 * Decides where each of the three power-ups may be dropped and what it does there. Bomb and
 * rainbow block build on GridPlaceableShapeInfo and act on cells of the board, while the trash can
 * seeks a slot of the tray and acts on its piece. CanResolveAction is the gate before
 * ResolveAction, which does the work and reports it through UsePowerup. A gift from the tray
 * passes that gate without CanUsePowerup being asked.
 */
#include "games/blocks/powerups/PowerupShapes.h"

#include "engine/ui/graphics/Particles.h"
#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Tessarock {

DESCRIBE(PowerupBombShapeInfo, GridPlaceableShapeInfo) {
  REQUIRED(explosion);
}
DESCRIBE(PowerupFillShapeInfo, GridPlaceableShapeInfo) {}
DESCRIBE(PowerupTrashShapeInfo, ShapeInfo) {}

// ---- the bomb ----

// Nobody pays for clearing nothing. But a gift has to leave the tray somehow, and the lesson's bomb
// is free.
bool PowerupBombShapeInfo::CanPlaceAtCurrentWorldPos(Cells& fittingBlocks) {
  // The base check goes first, as the search below reads fittingBlocks. One filled or dotted cell
  // among them is then enough.
  if (!GridPlaceableShapeInfo::CanPlaceAtCurrentWorldPos(fittingBlocks)) return false;
  return IsFromTray() || TKQFtuxData::IsFreeTutorialPowerupAvailable(PowerUpType::Bomb) ||
         std::ranges::any_of(fittingBlocks, [](const GridCell* cell) {
           return cell->isFilled() || cell->hasDot();
         });
}

bool PowerupBombShapeInfo::CanResolveAction() {
  return GridPlaceableShapeInfo::CanResolveAction() &&
         (IsFromTray() || Game().CanUsePowerup(PowerUpType::Bomb));
}

void PowerupBombShapeInfo::ResolveAction() {
  if (isMarkedForDiscard) return;
  const Cells cells = HighlightedCells();
  // The goals are counted while the cells still hold their blocks, so this must stay ahead of the
  // clearing.
  Game().UpdateGoalProgress(cells, true);
  for (GridCell* const cell : cells) cell->ClearCell(true, 0, false);

  // The blast hangs in the floating layer, not under the bomb, and removes itself after a second.
  SceneObject* const blast = SceneObject::Copy(explosion, Game().floatingShapesLayer);
  blast->SetWorldPosition(object()->worldPosition());
  blast->Get<Particles>()->Play();
  blast->DestroyAfter(1);
  Tween::Shake(GameBoardGenerator::Instance()->blocksContainer, 10, 0.3f, 9);
  PlaySound("BlocksBomb");
  Game().UsePowerup(PowerUpType::Bomb, IsFromTray());
}

// ---- the rainbow block ----

static void Fade(const ShapeBlock& block, float alpha) {
  // Dragging starts new fades again and again. The old one is ended by its name, or the two would
  // pull at the same alpha.
  Tween::KillAll(block.block, "fade");
  Tween::Alpha(block.block, alpha, 0.65f).SetName("fade");
}

// The colour passed in is ignored, as this block is always the rainbow one.
void PowerupFillShapeInfo::Init(const BlockColor&, SceneObject* parent, Vec2 worldPos, float scale,
                                float alpha, std::string_view source) {
  ShapeInfo::Init({BlockColorType::ColorRainbow, {}}, parent, worldPos, scale, alpha, source);
}

void PowerupFillShapeInfo::DragTo(Vec2 finger) {
  GridPlaceableShapeInfo::DragTo(finger);
  for (size_t i = 0; i < ShapeBlocks.size(); ++i) {
    const GridCell* const cell = gridBlocksUnderShapeBlocks[i];
    // A block turns pale only over a cell that cannot be filled. Off the board, where there is no
    // cell, it stays at full strength.
    Fade(ShapeBlocks[i], !cell || cell->CanBeFilled() ? 1 : 0.35f);
  }
}

bool PowerupFillShapeInfo::CanResolveAction() {
  return GridPlaceableShapeInfo::CanResolveAction() &&
         (IsFromTray() || Game().CanUsePowerup(PowerUpType::Fill));
}

void PowerupFillShapeInfo::ResolveAction() {
  if (isMarkedForDiscard) return;
  LayBlocks();
  PlaySound("BlocksRainbow");
  Game().UsePowerup(PowerUpType::Fill, IsFromTray());
}

void PowerupFillShapeInfo::SnapBackAndReset(Action onComplete) {
  GridPlaceableShapeInfo::SnapBackAndReset(std::move(onComplete));
  // A block let go over a filled cell would otherwise stay pale.
  for (const ShapeBlock& block : ShapeBlocks) Fade(block, 1);
}

// ---- the trash can ----

void PowerupTrashShapeInfo::Init(const BlockColor&, SceneObject* parent, Vec2 worldPos, float scale,
                                 float alpha, std::string_view source) {
  ShapeInfo::Init({}, parent, worldPos, scale, alpha, source);
}

void PowerupTrashShapeInfo::DragTo(Vec2 finger) {
  ShapeInfo::DragTo(finger);
  // From its own button it already reaches the tray, where a shaky tap would cost a piece.
  if (originalParentTransform->worldRect().Contains(finger)) return PointAt(nullptr);
  // The slots are tested against the place of the can itself, not against the finger.
  for (const SceneObject* const slot : BlockShapeSpawner::Instance()->ShapeContainers)
    if (slot->worldRect().Contains(object()->worldPosition()))
      return PointAt(slot->Get<BlockSpawnerNode>());
  PointAt(nullptr);
}

ShapeInfo* PowerupTrashShapeInfo::PointedPiece() const {
  return highlightedSpawnerNode ? highlightedSpawnerNode->GetShape() : nullptr;
}

void PowerupTrashShapeInfo::PointAt(BlockSpawnerNode* slot) {
  // Staying over the same slot changes nothing, so the piece does not start growing anew with each
  // move.
  if (slot == highlightedSpawnerNode) return;
  // PointedPiece reads highlightedSpawnerNode, so the former piece must be sent back before the
  // field changes.
  if (ShapeInfo* const before = PointedPiece()) before->SnapBackAndReset();
  highlightedSpawnerNode = slot;
  ShapeInfo* const piece = PointedPiece();
  if (!piece) return;
  piece->SnapAndScaleToWorldPos(slot->object()->worldPosition(), piece->NeutralScale() * 1.8f,
                                0.05f, false);
  ToggleSortingOrder(true);
}

bool PowerupTrashShapeInfo::CanResolveAction() {
  // An empty slot fails here as well as no slot at all. ResolveAction relies on this, since it
  // uses the slot without checking it.
  return PointedPiece() && Game().CanUsePowerup(PowerUpType::Trash);
}

void PowerupTrashShapeInfo::ResolveAction() {
  PlaySound("BlocksTrash");
  Game().UsePowerup(PowerUpType::Trash, false);
  BlockShapeSpawner::Instance()->DestroyShape(highlightedSpawnerNode->spawnerId);
  BlockShapeSpawner::Instance()->FillShapeContainer(true);
}

void PowerupTrashShapeInfo::SnapBackAndReset(Action onComplete) {
  ShapeInfo::SnapBackAndReset(std::move(onComplete));
  // Also lets go of the piece below, which goes back to its own place and size.
  PointAt(nullptr);
}

}  // namespace Tessarock
