#pragma once
// The pieces of the three power-ups. All are dragged out of their buttons; bomb and rainbow block
// may also lie in the tray as a gift, and cost nothing then.

#include "games/blocks/pieces/GridPlaceableShapeInfo.h"

namespace Tessarock {

class BlockSpawnerNode;

// Goes on a free cell and clears those around it.
class PowerupBombShapeInfo : public GridPlaceableShapeInfo {
 public:
  static constexpr int SHAPE_ID = -100;
  PowerupBombShapeInfo() { shapeId = SHAPE_ID; }

  SceneObject* explosion = nullptr;

  bool CanPlaceAtCurrentWorldPos(Cells& fittingBlocks) override;
  bool CanResolveAction() override;
  void ResolveAction() override;
};

// One block that counts as every colour.
class PowerupFillShapeInfo : public GridPlaceableShapeInfo {
 public:
  static constexpr int SHAPE_ID = -101;
  PowerupFillShapeInfo() { shapeId = SHAPE_ID; }

  void Init(const BlockColor& color, SceneObject* parent, Vec2 worldPos, float scale, float alpha,
            std::string_view source) override;
  bool CanResolveAction() override;
  void ResolveAction() override;
  void SnapBackAndReset(Action onComplete = {}) override;

 protected:
  void DragTo(Vec2 finger) override;
};

// Is held over a piece of the tray, which it takes away.
class PowerupTrashShapeInfo : public ShapeInfo {
 public:
  static constexpr int SHAPE_ID = -102;
  PowerupTrashShapeInfo() { shapeId = SHAPE_ID; }

  void Init(const BlockColor& color, SceneObject* parent, Vec2 worldPos, float scale, float alpha,
            std::string_view source) override;
  bool CanResolveAction() override;
  void ResolveAction() override;
  void SnapBackAndReset(Action onComplete = {}) override;

 protected:
  void DragTo(Vec2 finger) override;

 private:
  void PointAt(BlockSpawnerNode* slot);
  ShapeInfo* PointedPiece() const;

  Ref<BlockSpawnerNode> highlightedSpawnerNode;
};

}  // namespace Tessarock
