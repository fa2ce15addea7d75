#pragma once
// Anything that is dragged in the block puzzle. It reads its blocks from its children, named
// "Block-ROW-COLUMN", turns, rides above the finger, and when let go either does what it is for or
// flies back. What it is for, derived classes say.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/touch/Pointer.h"
#include "games/blocks/board/BlockColor.h"

#include <optional>

namespace Tessarock {

class ShapeBlockProperties : public Component {
 public:
  bool concealed = false;  // needs no room itself, but marks a cell that the piece acts on
};

struct ShapeBlock {
  SceneObject* block = nullptr;
  int rowID = 0, columnID = 0;
  Image* image = nullptr;
  const ShapeBlockProperties* properties = nullptr;
  int rowIDOrientated = 0, columnIDOrientated = 0;

  bool concealed() const { return properties && properties->concealed; }
};

class ShapeInfo : public Component, public PressHandler, public ClickHandler, public DragHandler {
 public:
  static constexpr int NULL_SHAPE_ID = -1;
  static constexpr std::string_view SHAPE_SRC_SHAPE_SPAWNER = "shpsrc_shp_spwn";
  static constexpr std::string_view SHAPE_SRC_POWERUP_BUTTON = "shpsrc_pwr_but";
  static constexpr float ALPHA_UNPLAYABLE = 0.3f;
  static constexpr float DRAG_OFFSET_Y = 0.55f;  // world units between finger and lower edge
  static constexpr float kWorldUnit = 200;       // design units

  struct Extent {
    int columns = 0, rows = 0;
  };

  int shapeId = 0;
  bool allowPartialFit = false;  // blocks may hang over the edge
  bool ignoreFilled = false;     // and lie on others
  Extent blockGridCount;         // of the visible blocks, as it is turned
  Extent blockGridCountUnrotated;
  int rotationHeadingNeededToPlace = -1;  // -1: it fits in none
  std::vector<ShapeBlock> ShapeBlocks;
  BlockColor colorData;
  bool draggable = true;  // off, it can still be turned
  Vec2 neutralWorldPosition;
  std::string initSource;
  Vec2 Size;
  bool Placeable = true;  // as it is turned

  virtual void Init(const BlockColor& color, SceneObject* parent, Vec2 worldPos, float scale,
                    float alpha, std::string_view source);
  void Init(SceneObject* parent, Vec2 worldPos, float scale, float alpha, std::string_view source) {
    Init({}, parent, worldPos, scale, alpha, source);
  }
  virtual void InitBlockList();

  // ---- turning; headings are quarter turns clockwise ----
  static bool IsRotationAllowed() { return true; }
  int RotationHeading() const { return rotationHeading; }
  void SetRotation(int rotationId);  // of the blocks' rows and columns, not of what is seen
  void RotateShape(bool isClockwise, bool skipAnimate);
  const ShapeBlock& FirstBlock() const { return ShapeBlocks.at(firstBlock_); }  // fit tests' anchor
  bool PlaceableWithRotation() const { return rotationHeadingNeededToPlace >= 0; }
  void SetPlaceableStatus(bool isPlayable, int validRotationId);

  bool IsDragged() const { return isDragged; }
  bool IsAtRest() const;  // in its place, and still
  bool IsFromTray() const { return initSource == SHAPE_SRC_SHAPE_SPAWNER; }
  bool Interactable() const;
  void SetInteractable(bool interactable);  // for one that is lifted, from its way back on
  float Alpha() const;
  void SetAlpha(float alpha);

  // ---- up and back; scales count as in the piece's own parent ----
  void SnapAndScaleToWorldPos(Vec2 posTo, Vec2 scaleTo, float duration, bool applyDragOffset);
  virtual void SnapBackAndReset(Action onComplete = {});
  void ToggleSortingOrder(bool bringToFront);
  void DoSimpleScale(Vec2 scale, float duration);
  Vec2 NeutralScale() const { return neutralScale; }
  float RideHeight() const;  // of its middle above the finger, when it is dragged

  virtual bool CanResolveAction() { return false; }
  virtual void ResolveAction() {}
  virtual void Consume() { object()->Destroy(); }

  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerUp(const Pointer& pointer) override;
  void OnPointerClick(const Pointer& pointer) final;
  void OnDragBegin(const Pointer& pointer) override;
  void OnDrag(const Pointer& pointer) final;
  void OnCreated() override;
  void OnFocus(bool focused) override;
  void OnPause(bool paused) override { OnFocus(!paused); }

 protected:
  virtual void OnTap() {}
  virtual void DragTo(Vec2 finger);  // only while it is dragged
  virtual Vec2 DragScale() const { return neutralScale; }
  // As much as a thing below `object` is scaled on the screen.
  static float ScaleBelow(const SceneObject* object);
  Vec2 InPresentParent(Vec2 scale) const;
  void StopMoving();

  Vec2 activeScale{1, 1};
  Ref<SceneObject> originalParentTransform;
  Tween shapeAnimSeq;
  Tween glide_;  // its way to the finger; the finger's own moves end it

 private:
  void EnterDragMode();
  void KeepBlocksUpright();
  float RestingAlpha() const { return Placeable ? neutralAlpha : ALPHA_UNPLAYABLE; }
  float RideHeightAt(Vec2 scale) const;
  bool lifted() const { return object()->parent() != originalParentTransform; }

  size_t firstBlock_ = 0;
  int rotationHeading = 0;
  bool isDragged = false;
  Vec2 neutralScale{1, 1};
  float neutralAlpha = 1;
  Ref<FadeGroup> shapeCanvas;
  size_t originalSiblingIndex = 0;
  bool prevInteractableState = true;
  float dragOffsetY = DRAG_OFFSET_Y * kWorldUnit;
  bool isInputInterrupted = false;
  Tween shapeSpawnTween, initiateDragModeTween, shapeRotationSeq;
  std::optional<int> finger_;  // that holds it
  Vec2 fingerAt_;
  bool isTap_ = false, returning_ = false;
};

}  // namespace Tessarock
