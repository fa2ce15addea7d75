/*
 * Answers questions about boards kept as one word of flags per node in a flat list. The member
 * functions work on a layout's own list and ignore indices outside it. The static ones turn
 * indices into places, neighbours and directions by the size of the board in play, so their
 * answers change with the mode and fit a layout only if it has that width.
 */
#include "games/blocks/board/GridLayout.h"

#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GridLayoutDefinitions.h"

namespace Tessarock {

const GridLayout GridLayout::ZenGridLayout{
    GridLayoutDefinitions::MAX_GRID_COLUMN_COUNT_ZEN,
    std::vector<int>(GridLayoutDefinitions::MAX_GRID_COLUMN_COUNT_ZEN*
                         GridLayoutDefinitions::MAX_GRID_ROW_COUNT_ZEN,
                     GridLayoutDefinitions::ON),
    {}};

static bool Has(int word, GridLayout::NodeType flag) {
  // Void has no bits, so the usual test would be true of every word. A hole must be compared with
  // 0 instead.
  return flag == GridLayout::NodeType::Void ? word == 0 : (word & int(flag)) == int(flag);
}

int GridLayout::rowCount() const {
  // Rounds up, so an unfinished last row counts: 82 nodes on nine columns give (82 + 8) / 9 = 10
  // rows.
  return columnCount > 0 ? (int(gridData.size()) + columnCount - 1) / columnCount : 0;
}

bool GridLayout::IsFlagSetOnGridDataNode(int index, NodeType flag) const {
  // A negative index becomes huge as a size_t, so this one comparison rejects both ends.
  return size_t(index) < gridData.size() && Has(gridData[size_t(index)], flag);
}

void GridLayout::SetFlagToGridDataNode(int index, NodeType flag) {
  if (size_t(index) < gridData.size()) gridData[size_t(index)] |= int(flag);
}

void GridLayout::RemoveFlagFromGridDataNode(int index, NodeType flag) {
  // A word that loses its last flag becomes 0, and from then on the node reads as a hole.
  if (size_t(index) < gridData.size()) gridData[size_t(index)] &= ~int(flag);
}

int GridLayout::GetNodeTypeGridCount(NodeType flag) const {
  return int(std::ranges::count_if(gridData, [flag](int word) { return Has(word, flag); }));
}

GridCellData* GridLayout::GetOrAddExtraGridCellData(int cellId, bool dontAddIfNull) {
  const auto found = std::ranges::find(extraGridData, cellId, &GridCellData::cellId);
  if (found != extraGridData.end()) return &*found;
  return dontAddIfNull ? nullptr : &extraGridData.emplace_back(GridCellData{cellId});
}

std::string GridLayout::ToString() const {
  std::string text;
  int column = 0;
  for (const int word : gridData) {
    if (++column == columnCount) column = 0;
    text += Concat(word, column == 0 ? "\n" : ", ");
  }
  return text;
}

// ---- on the board of the mode being played ----

static bool InZen() {
  // While there is no game, the challenge sizes hold.
  const GamePlay* const game = GamePlay::Instance();
  return game && game->CurrentGameMode() == GameMode::Zen;
}

int GridLayout::MaxColumnCount() {
  return InZen() ? GridLayoutDefinitions::MAX_GRID_COLUMN_COUNT_ZEN
                 : GridLayoutDefinitions::MAX_GRID_COLUMN_COUNT_CHALLENGE;
}

int GridLayout::MaxRowCount() {
  return InZen() ? GridLayoutDefinitions::MAX_GRID_ROW_COUNT_ZEN
                 : GridLayoutDefinitions::MAX_GRID_ROW_COUNT_CHALLENGE;
}

Vec2 GridLayout::GetColumnRowIndexFromGridIndex(int index) {
  const int columns = MaxColumnCount();
  // The second remainder keeps the column from going negative. On nine columns, index -1 gives
  // column 8 and row (-1 - 8) / 9 = -1.
  const int column = (index % columns + columns) % columns;
  return {float(column), float((index - column) / columns)};
}

int GridLayout::GetGridIndexFromColumnRowIndex(int column, int row) {
  return column + row * MaxColumnCount();
}

int GridLayout::GetCellIdTowardsDirection(int cellId, Direction dir) {
  const Vec2 place = GetColumnRowIndexFromGridIndex(cellId);
  const int column = int(place.x) + (dir == Direction::Right) - (dir == Direction::Left);
  const int row = int(place.y) + (dir == Direction::Down) - (dir == Direction::Up);
  // Column and row are checked apart, because the index alone would run on into the next row:
  // right of cell 8 on nine columns would be 9.
  if (column < 0 || column >= MaxColumnCount() || row < 0 || row >= MaxRowCount()) return -1;
  return GetGridIndexFromColumnRowIndex(column, row);
}

GridLayout::Direction GridLayout::GetDirectionBetweenCells(int originCellId, int nextCellId) {
  const int step = nextCellId - originCellId;
  if (step == -MaxColumnCount() && originCellId > 0) return Direction::Up;
  if (step == MaxColumnCount()) return Direction::Down;
  if (step == 1) return Direction::Right;
  // Cell 0 is left out so that a next cell of -1, which means none, is not taken for a step to the
  // left.
  if (step == -1 && originCellId > 0) return Direction::Left;
  return Direction::None;
}

// The base is built first, so gridData already holds the nodes when its size is read. By then
// nodes itself has been moved from.
PlayerGridLayout::PlayerGridLayout(int columns, std::vector<int> nodes)
    : GridLayout{columns, std::move(nodes), {}}, gridBlockData(gridData.size()) {}

PlayerGridLayout::PlayerGridLayout(const GridLayout& layout)
    : PlayerGridLayout(layout.columnCount, layout.gridData) {}

}  // namespace Tessarock
