#pragma once
// A piece that lands on cells. While it is dragged, the cells that it would take light up; one from
// the tray can also be dropped into the trash. FillShapeInfo is the ordinary, coloured kind.

#include "games/blocks/board/GridCell.h"
#include "games/blocks/pieces/ShapeInfo.h"

namespace Tessarock {

class TKQTrashShapeButton;

class GridPlaceableShapeInfo : public ShapeInfo {
 public:
  virtual bool CanPlaceAtCurrentWorldPos(Cells& fittingBlocks);
  void HighlightCellsMarkedByShape(const Cells& targetBlocks);
  void StopHighlighting();
  void Discard();
  Cells HighlightedCells() const;
  Vec2 Middle() const;  // in columns and rows of its blocks, as it is turned

  void InitBlockList() override;
  bool CanResolveAction() override;
  void Consume() override;
  void SnapBackAndReset(Action onComplete = {}) override;
  void OnPointerUp(const Pointer& pointer) override;

 protected:
  void DragTo(Vec2 finger) override;
  Vec2 DragScale() const override;  // its blocks are as large as the cells
  void LayBlocks();                 // of its colour, into the cells that are lit

  std::vector<Ref<GridCell>> highlightedCells;
  std::vector<Ref<GridCell>> gridBlocksUnderShapeBlocks;  // for each block, at the last test
  bool isMarkedForDiscard = false;

 private:
  TKQTrashShapeButton* TrashAt(Vec2 finger) const;
  void SinkInto(TKQTrashShapeButton& trash);
  void Aim();
};

class FillShapeInfo : public GridPlaceableShapeInfo {
 public:
  void ResolveAction() override;

 protected:
  void OnTap() override;
};

}  // namespace Tessarock
