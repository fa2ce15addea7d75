/*
 * Places children in equal cells, line by line from the upper left. ColumnsFor settles the number
 * of columns, SizeOf the block they fill, and Arrange shifts that block by the alignment and hands
 * the slots to Put.
 */
#include "engine/ui/layout/Grid.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

const bool Grid::described_ = [] {
  Describe<Grid, ChildLayout>("Grid")
      .Field("cell", &Grid::cell_)
      .Field("spacing", &Grid::spacing_)
      .Field("columns", &Grid::columns_)
      .Field("centresLast", &Grid::centresLast_);
  return true;
}();

int Grid::ColumnsFor(int children) const {
  int columns = columns_;
  if (const float step = cell_.x + spacing_.x; columns <= 0 && step > 0) {
    constexpr float kNearly = 0.001f;  // of a cell; sizes do not add up to round numbers
    // The last column needs no spacing after it, so one is added to the room: 320 wide with cells
    // of 100 and spacing 10 gives 330 / 110 = 3.
    columns = static_cast<int>((room().w + spacing_.x) / step + kNearly);
  }
  // At least 1, as others divide by it, and no more than there are children, so that a short line
  // is aligned by its real width.
  return std::clamp(columns, 1, std::max(children, 1));
}

Vec2 Grid::SizeOf(int columns, int children) const {
  if (children == 0) return {};
  // Rounds up: 7 children in 3 columns need 3 lines.
  const int lines = (children + columns - 1) / columns;
  return Vec2{float(columns), float(lines)} * (cell_ + spacing_) - spacing_;
}

std::optional<Vec2> Grid::wantedSize() const {
  const int children = static_cast<int>(Children().size());
  return padding().size() + SizeOf(ColumnsFor(children), children);
}

bool Grid::Arrange() {
  const std::vector<Child> children = Children();
  const int count = static_cast<int>(children.size()), columns = ColumnsFor(count);
  const Rect room = this->room();
  const Vec2 free = (room.size() - SizeOf(columns, count)) * alignment();

  std::vector<Slot> slots;
  for (int i = 0; i < count; ++i) {
    Vec2 corner = Vec2{float(i % columns), float(i / columns)} * (cell_ + spacing_);
    // With 7 children in 3 columns, 1 is left over and moves right by (3 - 1) / 2 = 1 step. It is
    // 0 when the last line is full, and then nothing moves.
    const int inLastLine = count % columns;
    if (centresLast_ && i >= count - inLastLine)
      corner.x += (cell_.x + spacing_.x) * static_cast<float>(columns - inLastLine) / 2;
    corner += free;
    // Corners count downwards from the top while y grows upwards, so the cell's height is taken
    // off to reach its lower edge.
    slots.push_back({children[i].object,
                     {room.left() + corner.x, room.top() - corner.y - cell_.y, cell_.x, cell_.y}});
  }
  return Put(std::move(slots));
}
