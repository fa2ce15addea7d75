#pragma once
// A list or grid of many cells that has objects only for those near the screen. The screen that
// owns it answers what each cell shows:
//
//   list->Initialize(this);

#include "engine/data/Names.h"
#include "engine/scene/tweens/Ease.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/ScrollView.h"

// On a cell.
class ICell {
 public:
  virtual int GetId() const = 0;  // of the entry that it shows

 protected:
  ~ICell() = default;
};

// Has to live as long as the list.
class IRecyclableScrollRectDataSource {
 public:
  virtual int GetItemCount() = 0;
  virtual void SetCell(ICell& cell, int index) = 0;
  virtual int GetStartPos() = 0;  // the entry to begin with

 protected:
  ~IRecyclableScrollRectDataSource() = default;
};

enum class DirectionType { Vertical, Horizontal };
ENUM_NAMES(DirectionType, Vertical, Horizontal)
enum class CellPositionType { Default, Centered };
ENUM_NAMES(CellPositionType, Default, Centered)

class RecyclableScrollRect : public ScrollView {
 public:
  IRecyclableScrollRectDataSource* DataSource = nullptr;
  Ref<SceneObject> PrototypeCell;  // an ICell; copies fill the content's width and keep its shape
  bool SelfInitialize = true;      // at the start, if there is a data source by then
  DirectionType Direction = DirectionType::Vertical;
  CellPositionType CellType = CellPositionType::Default;  // Centered: begins half a cell earlier
  bool IsGrid = false;
  // Columns of a grid, or rows of one that runs sideways.
  int Segments() const { return segments_; }
  void SetSegments(int segments) { segments_ = std::max(segments, 2); }  // Nothing calls this yet.

  // Makes all cells anew.
  void Initialize();
  void Initialize(IRecyclableScrollRectDataSource* dataSource);
  Tween ScrollByAmountCell(int amount, float duration, Ease ease = Ease::kOutQuad);
  ICell* FindCellByIndex(int index) const;  // none when no cell shows that entry

  void OnStart() override {
    if (SelfInitialize) Initialize();
  }
  void OnDestroyed() override { Clear(); }

 private:
  static const bool described_;

  int CellsInLine() const { return IsGrid ? segments_ : 1; }
  float CellLength() const;  // along the way it scrolls
  Vec2 Along(float way) const { return vertical ? Vec2{0, way} : Vec2{way, 0}; }
  void MakeLine();
  void Clear();

  int segments_ = 2;
  Ref<SceneObject> line_;  // the template of one row of the grid
  Ref<RecyclingList> list_;
};
