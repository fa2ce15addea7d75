/*
 * Fits lines of letter cells into the safe area, in one column or several, and tells which lines
 * are free. The layout has a fixed order: RecalculateCellSize turns the counts of rows, columns
 * and letters into a cell size, the lines rebuild themselves with it, and SetLinesPosition places
 * them by their new widths. ScaleToFit drives this and returns at once unless the safe area has
 * changed. Which lines are taken is asked of BoardHooks at each call and not stored here.
 */
#include "words/board/WordRegionBase.h"

#include "app/behavior/GameplayBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "words/board/BoardHooks.h"
#include "words/board/LineWord.h"
#include "words/levels/Lists.h"

#include <algorithm>

DESCRIBE(WordRegionBase, Component) {
  REQUIRED(safeAreaWithinParent);
  FIELDS(largestCell, rowAir, columnAir);
}

static constexpr float kEdge = 0.4f;  // in cells, above and below a single column

float WordRegionBase::gap() {
  return Gameplay().LineWordCellGap();
}

Rect WordRegionBase::getSafeAreaRect() const {
  return safeAreaWithinParent ? safeAreaWithinParent->rect() : Rect{};
}

// ---- layout ----

void WordRegionBase::RecalculateCellSize() {
  const Vec2 area = getSafeAreaRect().size();
  const float g = gap(), between = RowGap();
  const auto rows = static_cast<float>(numRow), columns = static_cast<float>(numCol);
  const auto letters = static_cast<float>(maxCellInWidth);
  startFirstColX = 0;
  hasLongLine = false;
  if (numCol > 1) {
    // Letters, the gaps inside the columns and the air between them. Columns of 5 and 4 letters
    // with a gap of 0.1 and air of 0.4 take 9 + 0.7 + 0.4 = 10.1 cells, so a width of 1010 allows
    // cells of 100.
    const float cellsInWidth = letters + g * (letters - columns) + columnAir * (columns - 1);
    cellSize =
        std::min({area.x / cellsInWidth, area.y / (rows + between * (rows + 1)), largestCell});
    startFirstColX = (area.x - cellsInWidth * cellSize) / 2;
  } else {
    const float byWidth = area.x / (letters + g * (letters - 1));
    cellSize = std::min(area.y / (rows + between * (rows - 1) + 2 * kEdge), largestCell);
    // Compared after height and largestCell have had their say, so the flag is set just when the
    // width is the tightest limit.
    hasLongLine = byWidth < cellSize;
    if (hasLongLine) cellSize = byWidth;
  }
}

void WordRegionBase::SetLinesPosition() {
  const Vec2 area = getSafeAreaRect().size();
  numCol > 1 ? PlaceColumns(area) : PlaceOneColumn(area);
}

// Lines fill the columns from the top down, the left one first. The last line of a column is its
// widest.
void WordRegionBase::PlaceColumns(Vec2 area) {
  const float space = (area.y - cellSize * float(numRow)) / float(numRow + 1);
  float x = startFirstColX;
  for (size_t i = 0; i < lines.size(); ++i) {
    const int row = static_cast<int>(i) % numRow;
    if (i > 0 && row == 0) x += lines[i - 1]->lineWidth + columnAir * cellSize;
    // Heights count from the bottom. With a height of 500, cells of 100 and 4 rows, space is 20
    // and the rows stand at 380, 260, 140 and 20.
    const float y = area.y - (space + cellSize) * float(row + 1);
    lines[i]->object()->SetPosition(Vec2{x, y} - area / 2);
  }
}

void WordRegionBase::PlaceOneColumn(Vec2 area) {
  // A long line leaves height to spare, which is spread among the lines. Else they stay together.
  const auto rows = static_cast<float>(numRow);
  const float left = area.y - cellSize * rows;
  const float space = hasLongLine ? left / (rows + 1) : RowGap() * cellSize;
  // After a long line this equals space: 200 to spare around 3 lines gives 50 everywhere.
  // Otherwise it centres the block.
  const float edge = (left - space * (rows - 1)) / 2;
  const float step = cellSize + space;
  float y = edge + step * (rows - 1);
  for (LineWord* const line : lines) {
    line->object()->SetPosition(Vec2{(area.x - line->lineWidth) / 2, y} - area / 2);
    y -= step;
  }
}

bool WordRegionBase::SafeAreaChanged() {
  // Returns before the size is recorded, so a change during that time still counts later. Once
  // there are lines, asking uses the change up: a second call with the same area says false.
  if (lines.empty()) return false;  // there is nothing to fit yet
  const Vec2 area = getSafeAreaRect().size();
  return area != std::exchange(previousSafeArea, area);
}

void WordRegionBase::ScaleToFit() {
  if (!SafeAreaChanged()) return;
  RecalculateCellSize();
  for (LineWord* const line : lines) {
    line->cellSize = cellSize;
    line->SetLineWidth();
    line->ReBuild();
  }
  SetLinesPosition();
}

Routine WordRegionBase::ScaleToPositionAndFitLate() {
  co_await NextFrame();
  SetLinesPosition();
  co_await NextFrame();
  ScaleToFit();
}

// ---- what lies on the lines ----

std::vector<int> WordRegionBase::getUnavailableLineIndices() const {
  std::vector<int> taken;
  BoardHooks::Get().occupiedLines.Run(*this, taken);
  return taken;
}

std::vector<int> WordRegionBase::getAvailableLineIndices() const {
  const std::vector<int> taken = getUnavailableLineIndices();
  std::vector<int> free;
  for (int i = 0; i < static_cast<int>(lines.size()); ++i)
    if (!Holds(taken, i)) free.push_back(i);
  return free;
}

std::vector<LineWord*> WordRegionBase::getAvailableLineWords() const {
  std::vector<LineWord*> free;
  for (const int i : getAvailableLineIndices()) free.push_back(lines[static_cast<size_t>(i)]);
  return free;
}
