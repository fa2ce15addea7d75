#pragma once
// What a board is made of: a word of flags for each node, row by row from the top. A
// PlayerGridLayout also knows the block in each node; play changes it in place, and it is saved.

#include "games/blocks/board/BlockColor.h"

#include <string>
#include <vector>

namespace Tessarock {

struct GridCellData {
  int cellId = 0;
  int loopNextCell = -1;  // on a loop path

  bool operator==(const GridCellData&) const = default;
};

struct BlockData {
  BlockColorType fillColorType = BlockColorType::None;
  int breaksRequired = 0;  // 2 a whole stone, 1 a cracked one; -1 takes no block in a curated level

  bool operator==(const BlockData&) const = default;
};

struct GridLayout {
  enum class NodeType {
    Void = 0,  // a hole: the whole word is 0
    BlankSpace = 1,
    Dot = 2,
    Stone = 4,
    ColorFill = 8,
    ColorDot = 16,
    Dart = 32,
    Loop = 64,
    CoinReward = 128,
    LifeReward = 256
  };
  enum class Direction { None, Up, Right, Down, Left };

  static const GridLayout ZenGridLayout;

  int columnCount = 0;
  std::vector<int> gridData;
  std::vector<GridCellData> extraGridData;  // of a cell, the first one counts

  int rowCount() const;

  // Beyond the last node nothing is set, and nothing can be.
  bool IsFlagSetOnGridDataNode(int index, NodeType flag) const;
  void SetFlagToGridDataNode(int index, NodeType flag);
  void RemoveFlagFromGridDataNode(int index, NodeType flag);
  bool GridContainsNodeType(NodeType flag) const { return GetNodeTypeGridCount(flag) > 0; }
  int GetNodeTypeGridCount(NodeType flag) const;
  // Good until the next one is added.
  GridCellData* GetOrAddExtraGridCellData(int cellId, bool dontAddIfNull = false);
  std::string ToString() const;

  // ---- on the board of the mode being played, whatever a layout's own width ----
  static int MaxColumnCount();
  static int MaxRowCount();
  static Vec2 GetColumnRowIndexFromGridIndex(int index);
  static int GetGridIndexFromColumnRowIndex(int column, int row);
  static int GetCellIdTowardsDirection(int cellId, Direction dir);  // -1 beyond the edge
  static Direction GetDirectionBetweenCells(int originCellId, int nextCellId);

  bool operator==(const GridLayout&) const = default;
};

struct PlayerGridLayout : GridLayout {
  PlayerGridLayout() = default;
  PlayerGridLayout(int columns, std::vector<int> nodes);
  explicit PlayerGridLayout(const GridLayout& layout);  // without its extraGridData

  std::vector<BlockData> gridBlockData;  // one for each node

  bool operator==(const PlayerGridLayout&) const = default;
};

}  // namespace Tessarock

ENUM_NAMES(Tessarock::GridLayout::NodeType, Void, BlankSpace, Dot, Stone, ColorFill, ColorDot, Dart,
           Loop, CoinReward, LifeReward)
