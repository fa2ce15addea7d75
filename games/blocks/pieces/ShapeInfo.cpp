/*
 * Builds a piece from the named children of its scene object and carries it from a touch to a move
 * or back home. Init collects and paints the blocks, and SetRotation derives their turned rows and
 * columns. A press enlarges the piece, a hold or a drag lifts it through EnterDragMode into the
 * floating layer, and OnPointerUp either resolves and consumes it or sends it back with
 * SnapBackAndReset. Scales are kept relative to the first parent and converted by InPresentParent,
 * since the parent changes on the way.
 */
#include "games/blocks/pieces/ShapeInfo.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GameReferenceData.h"
#include "ui/audio/Play.h"

namespace Tessarock {

DESCRIBE(ShapeBlockProperties, Component) {
  FIELDS(concealed);
}

DESCRIBE(ShapeInfo, Component) {
  FIELDS(shapeId, allowPartialFit, ignoreFilled);
}

static constexpr float kHoldSeconds = 0.38f;  // a press that lasts so long lifts the piece

void ShapeInfo::OnCreated() {
  shapeCanvas = GetOrAdd<FadeGroup>();
}

void ShapeInfo::Init(const BlockColor& color, SceneObject* parent, Vec2 worldPos, float scale,
                     float alpha, std::string_view source) {
  // The colour is set before InitBlockList, which paints the blocks with it.
  colorData = color;
  InitBlockList();
  object()->SetParent(parent, false);
  object()->SetWorldPosition(worldPos);
  object()->SetScale(0);
  neutralWorldPosition = worldPos;
  neutralScale = {scale, scale};
  neutralAlpha = alpha;
  shapeCanvas = GetOrAdd<FadeGroup>();
  SetAlpha(alpha);
  originalParentTransform = parent;
  originalSiblingIndex = object()->index();
  initSource = source;
  shapeSpawnTween = Tween::Scale(object(), neutralScale, 0.3f).SetEase(Ease::kOutBack);
}

// A child counts as a block if its name has three parts: "Block-1-2" lies in row 1, column 2. An
// inactive child is passed over with all that is below it.
static void CollectBlocks(const SceneObject* parent, std::vector<ShapeBlock>& blocks) {
  for (SceneObject* const child : parent->children()) {
    if (!child->active()) continue;
    if (const auto parts = Split(child->name(), "-"); parts.size() == 3) {
      ShapeBlock block{child, 0, 0, child->Get<Image>(), child->Get<ShapeBlockProperties>()};
      ::FromText(parts[1], block.rowID);
      ::FromText(parts[2], block.columnID);
      blocks.push_back(block);
    }
    CollectBlocks(child, blocks);
  }
}

void ShapeInfo::InitBlockList() {
  ShapeBlocks.clear();
  CollectBlocks(object(), ShapeBlocks);
  for (const ShapeBlock& block : ShapeBlocks) {
    Extent& extent = blockGridCountUnrotated;
    extent = {std::max(extent.columns, block.columnID + 1), std::max(extent.rows, block.rowID + 1)};
    if (colorData.blockColor != BlockColorType::None)
      GameReferenceData::Instance()->Paint(*block.image, colorData.blockColor);
  }
  SetRotation(0);
}

// ---- turning ----

void ShapeInfo::SetRotation(int rotationId) {
  // Each call starts from the unturned rows and columns, so the heading is absolute and turns do
  // not add up.
  rotationHeading = rotationId;
  int left = 99, top = 99, right = 0, bottom = 0;
  Vec2 blockSize;
  const ShapeBlock* anchor = nullptr;
  for (ShapeBlock& block : ShapeBlocks) {
    int &row = block.rowIDOrientated = block.rowID,
        &column = block.columnIDOrientated = block.columnID;
    Extent box = blockGridCountUnrotated;
    for (int turn = 0; turn < rotationId; ++turn) {
      // A quarter turn clockwise. In a box of 2 rows and 3 columns, the block at row 1, column 2
      // goes to row 2, column 0, and the box then has 3 rows and 2 columns.
      row = std::exchange(column, box.rows - 1 - row);
      std::swap(box.rows, box.columns);
    }
    if (block.image->color().a <= 0) continue;
    // Never one that is unseen: the anchor needs a free cell, and a bomb's ring does not.
    if (!anchor || (row <= anchor->rowIDOrientated && column < anchor->columnIDOrientated))
      anchor = &block;
    left = std::min(left, column);
    right = std::max(right, column);
    top = std::min(top, row);
    bottom = std::max(bottom, row);
    blockSize = block.block->size();
  }
  firstBlock_ = anchor ? size_t(anchor - ShapeBlocks.data()) : 0;
  blockGridCount = {std::abs(right - left) + 1, std::abs(bottom - top) + 1};
  Size = blockSize * Vec2{float(blockGridCount.columns), float(blockGridCount.rows)};
}

void ShapeInfo::RotateShape(bool isClockwise, bool skipAnimate) {
  // Adding 3 is one step back: heading 0 becomes 3.
  SetRotation((rotationHeading + (isClockwise ? 1 : 3)) % 4);
  if (skipAnimate) return;
  // A turn still under way is finished first, or the next one would start from a slanted angle and
  // end askew.
  shapeRotationSeq.Complete();
  shapeRotationSeq = Tween::RotateBy(object(), isClockwise ? -90 : 90, 0.1f)
                         .SetEase(Ease::kLinear)
                         .OnStep(this, &ShapeInfo::KeepBlocksUpright)
                         .OnComplete(this, &ShapeInfo::KeepBlocksUpright);
}

// The light still comes from above.
void ShapeInfo::KeepBlocksUpright() {
  for (const ShapeBlock& block : ShapeBlocks) block.block->SetRotation(-object()->rotation());
}

void ShapeInfo::SetPlaceableStatus(bool isPlayable, int validRotationId) {
  rotationHeadingNeededToPlace = validRotationId;
  Placeable = isPlayable;
  // A lifted piece keeps its alpha; it gets the resting one when it flies back.
  if (!lifted()) SetAlpha(RestingAlpha());
}

bool ShapeInfo::IsAtRest() const {
  return !lifted() && !finger_ && !shapeSpawnTween.active() && !shapeAnimSeq.active() &&
         !shapeRotationSeq.active();
}

bool ShapeInfo::Interactable() const {
  return shapeCanvas->blocksInput();
}

void ShapeInfo::SetInteractable(bool interactable) {
  prevInteractableState = interactable;
  // A lifted piece takes no touches, so the wish waits in prevInteractableState until
  // SnapBackAndReset applies it.
  if (!lifted() || returning_) shapeCanvas->SetBlocksInput(interactable);
}

float ShapeInfo::Alpha() const {
  return shapeCanvas->alpha();
}

void ShapeInfo::SetAlpha(float alpha) {
  shapeCanvas->SetAlpha(alpha);
}

// ---- up and back ----

float ShapeInfo::ScaleBelow(const SceneObject* object) {
  // The length does not change with rotation: (2, 0) and (0, 2) both give 2.
  return Vec2{object->world().a, object->world().b}.Length();
}

Vec2 ShapeInfo::InPresentParent(Vec2 scale) const {
  // With the first parent at world scale 0.5 and the present one at 1, a scale of 2 becomes 1 and
  // the piece looks the same size.
  return scale * (ScaleBelow(originalParentTransform) / ScaleBelow(object()->parent()));
}

float ShapeInfo::RideHeightAt(Vec2 scale) const {
  return DRAG_OFFSET_Y * kWorldUnit + Size.y / 2 * scale.y * ScaleBelow(originalParentTransform);
}

float ShapeInfo::RideHeight() const {
  return RideHeightAt(DragScale());
}

void ShapeInfo::StopMoving() {
  // A killed flight home does not reach its closing step, so returning_ is cleared by hand. A turn
  // under way is left to go on.
  for (Tween* const tween : {&shapeSpawnTween, &shapeAnimSeq, &glide_}) tween->Kill();
  returning_ = false;
}

void ShapeInfo::DoSimpleScale(Vec2 scale, float duration) {
  StopMoving();
  shapeAnimSeq = Tween::Scale(object(), InPresentParent(scale), duration).SetEase(Ease::kLinear);
}

void ShapeInfo::SnapAndScaleToWorldPos(Vec2 posTo, Vec2 scaleTo, float duration,
                                       bool applyDragOffset) {
  if (!lifted()) neutralWorldPosition = object()->worldPosition();  // the screen may have moved
  shapeCanvas->SetBlocksInput(false);
  activeScale = scaleTo;
  dragOffsetY = RideHeightAt(scaleTo);
  if (applyDragOffset) posTo.y += dragOffsetY;

  StopMoving();
  // The new parent has to be in place before InPresentParent reads it for the scaling.
  ToggleSortingOrder(true);
  // Kept apart from the scaling, so that DragTo can stop the glide and let the growth finish.
  glide_ = Tween::MoveWorld(object(), posTo, duration);
  shapeAnimSeq = Sequence(this)
                     .Append(Tween::Scale(object(), InPresentParent(scaleTo), duration))
                     .Join(Tween::Alpha(object(), 1, duration));
}

void ShapeInfo::SnapBackAndReset(Action onComplete) {
  constexpr float kSeconds = 0.25f;
  shapeCanvas->SetBlocksInput(prevInteractableState);
  StopMoving();
  returning_ = true;
  shapeAnimSeq = Sequence(this)
                     .Append(Tween::MoveWorld(object(), neutralWorldPosition, kSeconds))
                     .Join(Tween::Scale(object(), InPresentParent(neutralScale), kSeconds))
                     .Join(Tween::Alpha(object(), RestingAlpha(), kSeconds))
                     .OnComplete(this, [this, onComplete] {
                       returning_ = false;
                       ToggleSortingOrder(false);
                       object()->SetWorldPosition(neutralWorldPosition);
                       // The piece is under its first parent again, so neutralScale needs no
                       // conversion here.
                       object()->SetScale(neutralScale);
                       SetAlpha(RestingAlpha());
                       onComplete();
                     });
}

void ShapeInfo::ToggleSortingOrder(bool bringToFront) {
  if (bringToFront) {
    object()->SetParent(GamePlay::Instance()->floatingShapesLayer);
    object()->MoveToFront();
  } else {
    object()->SetParent(originalParentTransform);
    // Siblings may have gone meanwhile, so the old index is limited to the one the piece has after
    // SetParent.
    object()->SetIndex(std::min(originalSiblingIndex, object()->index()));
  }
}

// ---- the finger ----

void ShapeInfo::OnPointerDown(const Pointer& pointer) {
  if (finger_) return;
  if (returning_) shapeAnimSeq.Complete();  // or it would stay where it was caught
  finger_ = pointer.finger;
  fingerAt_ = pointer.position;
  isTap_ = true;
  DoSimpleScale(neutralScale * 1.5f, 0.1f);
  if (draggable)
    initiateDragModeTween =
        Tween::Delay(this, kHoldSeconds, {this, &ShapeInfo::EnterDragMode}).InRealTime();
}

void ShapeInfo::OnDragBegin(const Pointer& pointer) {
  if (finger_ != pointer.finger) return;
  fingerAt_ = pointer.position;
  isTap_ = false;
  shapeRotationSeq.Complete();
  // A drag before the hold time is over lifts the piece at once, from the position just stored.
  initiateDragModeTween.Complete();
}

void ShapeInfo::EnterDragMode() {
  SnapAndScaleToWorldPos(fingerAt_, DragScale(), 0.05f, true);
  // A long press is no tap, so letting go without a drag does not call OnTap.
  isTap_ = false;
  isDragged = true;
  PlaySound("BlocksLift");
}

void ShapeInfo::OnDrag(const Pointer& pointer) {
  if (isDragged && finger_ == pointer.finger) DragTo(pointer.position);
}

void ShapeInfo::DragTo(Vec2 finger) {
  glide_.Kill();
  object()->SetWorldPosition({finger.x, finger.y + dragOffsetY});
}

void ShapeInfo::OnPointerUp(const Pointer& pointer) {
  if (finger_ != pointer.finger) return;
  finger_.reset();
  initiateDragModeTween.Kill();
  // Not lifted yet: it only shrinks back, and a tap is left to OnPointerClick.
  if (!std::exchange(isDragged, false)) return DoSimpleScale(neutralScale, 0.1f);
  // When the app loses the focus, the system takes the finger away: that is no move.
  if (std::exchange(isInputInterrupted, false) || !CanResolveAction()) {
    PlaySound("BlocksBack");
    return SnapBackAndReset();
  }
  // The game is told last, once the piece has acted and is used up.
  ResolveAction();
  Consume();
  GamePlay::Instance()->NotifyShapePlaced(this);
}

void ShapeInfo::OnPointerClick(const Pointer&) {
  if (!finger_ && std::exchange(isTap_, false)) OnTap();
}

void ShapeInfo::OnFocus(bool focused) {
  if (!focused) {
    // If the lost finger still sends its release, OnPointerUp clears this mark and sends the piece
    // home; otherwise that happens when the focus comes back.
    isInputInterrupted = isDragged;
  } else if (std::exchange(isInputInterrupted, false)) {
    isDragged = false;
    finger_.reset();
    SnapBackAndReset();
  }
}

}  // namespace Tessarock
