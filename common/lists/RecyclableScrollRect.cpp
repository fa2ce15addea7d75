/*
 * Shows the entries of a data source through recycled lines of cells; a plain list is a grid with
 * one cell to a line. Initialize builds a template line from copies of the prototype and gives it
 * to a RecyclingList together with the number of lines. Each CellLine then works out which entries
 * it holds and asks the data source to fill its cells. Calling Initialize again throws away the
 * former list and template first.
 */
#include "common/lists/RecyclableScrollRect.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/RecyclingList.h"

const bool RecyclableScrollRect::described_ = [] {
  Describe<RecyclableScrollRect, ScrollView>("RecyclableScrollRect")
      .Required("PrototypeCell", &RecyclableScrollRect::PrototypeCell)
      .Field("SelfInitialize", &RecyclableScrollRect::SelfInitialize)
      .Field("Direction", &RecyclableScrollRect::Direction)
      .Field("CellType", &RecyclableScrollRect::CellType)
      .Field("IsGrid", &RecyclableScrollRect::IsGrid)
      .Field("Segments", &RecyclableScrollRect::segments_);
  return true;
}();

namespace {

// Several cells side by side: what the list recycles as one. At the end some may be left over.
class CellLine : public Component, public ListRow {
 public:
  void ScrollCellIndex(int line) override {
    const auto* const list = object()->GetAbove<RecyclableScrollRect>();
    if (!list) return;  // lifted out of it by a spotlight
    IRecyclableScrollRectDataSource& source = *list->DataSource;
    int index = line * static_cast<int>(object()->children().size());
    for (SceneObject* cell : object()->children()) {
      cell->SetActive(index < source.GetItemCount());
      if (ICell* shown = cell->active() ? cell->Get<ICell>() : nullptr)
        source.SetCell(*shown, index);
      ++index;
    }
  }
};

}  // namespace

void RecyclableScrollRect::Initialize(IRecyclableScrollRectDataSource* dataSource) {
  DataSource = dataSource;
  Initialize();
}

void RecyclableScrollRect::Initialize() {
  if (!DataSource || !PrototypeCell || !content) return;
  // Set before anything is measured: CellLength, Along and MakeLine all go by it.
  vertical = Direction == DirectionType::Vertical;
  horizontal = !vertical;
  PrototypeCell->SetActive(false);
  Clear();
  for (CellLine* line : content->GetAllBelow<CellLine>(true)) line->object()->Destroy();
  MakeLine();

  list_ = object()->Add<RecyclingList>();
  list_->row = line_;
  // Rounded up, so that leftover entries get a line too: 10 entries at 3 a line make 4 lines.
  list_->SetCount((DataSource->GetItemCount() + CellsInLine() - 1) / CellsInLine());
  const int start = DataSource->GetStartPos() / CellsInLine();
  const float earlier = CellType == CellPositionType::Centered ? 0.5f : 0;
  list_->JumpTo(start);
  SetOffset(Along((static_cast<float>(start) - earlier) * CellLength()));
}

// The length follows from the breadth, so that cells keep the shape of the prototype.
float RecyclableScrollRect::CellLength() const {
  // Content 600 wide with 3 cells and a prototype of 100 by 150 gives cells 200 wide and 300 long.
  const Vec2 shape = PrototypeCell->size();
  const float breadth = vertical ? content->width() : content->height();
  return breadth / static_cast<float>(CellsInLine()) *
         (vertical ? shape.y / shape.x : shape.x / shape.y);
}

void RecyclableScrollRect::MakeLine() {
  const int cells = CellsInLine();
  const float length = CellLength();
  const Vec2 size = vertical ? Vec2{content->width(), length} : Vec2{length, content->height()};
  line_ = SceneObject::MakeTemplate("Cells");
  line_->SetSize(size);
  line_->Add<CellLine>();
  const Vec2 cell = vertical ? Vec2{size.x / static_cast<float>(cells), size.y}
                             : Vec2{size.x, size.y / static_cast<float>(cells)};
  for (int i = 0; i < cells; ++i) {
    SceneObject* const copy = SceneObject::Copy(PrototypeCell, line_);
    copy->SetName("Cell");
    copy->SetAnchor({0, 1});
    copy->SetSize(cell);
    const Vec2 corner = vertical ? Vec2{cell.x * static_cast<float>(i), 0}
                                 : Vec2{0, -cell.y * static_cast<float>(i)};
    // The anchor is the top left corner, so the pivot's share of the cell is added: with a centred
    // pivot, the second cell of 200 by 300 lands at (300, -150).
    copy->SetAnchored(corner + Vec2{copy->pivot().x, copy->pivot().y - 1} * cell);
    copy->SetActive(true);
  }
}

Tween RecyclableScrollRect::ScrollByAmountCell(int amount, float duration, Ease ease) {
  // Counts lines, not entries, from the offset at the time of the call.
  const Vec2 from = offset(), way = Along(static_cast<float>(amount) * CellLength());
  const auto step = [this, from, way](float part) { SetOffset(from + way * part); };
  return Tween::Number(this, 0, 1, duration, step).SetEase(ease);
}

ICell* RecyclableScrollRect::FindCellByIndex(int index) const {
  for (ICell* cell : content->GetAllBelow<ICell>())
    if (cell->GetId() == index) return cell;
  return nullptr;
}

void RecyclableScrollRect::Clear() {
  if (list_) SceneObject::Destroy(list_);
  if (line_) line_->Destroy();
}
