#pragma once
// The boards that levels are played on, and the dots, stones and loops that are laid over them.
// They are drawn in content/resources/games/blocks/layouts/; levels name them by number, from 1.

#include "games/blocks/board/GridLayout.h"

#include <string_view>

namespace Tessarock {

enum class GridLayoutType { None, Normal, Dot, Stone, Loop };

struct GridLayoutCollection {
  GridLayoutType collectionType = GridLayoutType::None;
  bool defaultGridNodeState = false;  // what a designer starts from: all on, or all off
  std::vector<GridLayout> layouts;

  // Pictures of nine rows: `o` is on, `.` off, and `^ > v <` on, leading to that neighbour. Lines
  // that begin with `#` are comments.
  static GridLayoutCollection Parse(GridLayoutType type, std::string_view text);
};

class GridLayoutDefinitions {
 public:
  static constexpr int MAX_GRID_COLUMN_COUNT_CHALLENGE = 9, MAX_GRID_ROW_COUNT_CHALLENGE = 9;
  static constexpr int MAX_GRID_COLUMN_COUNT_ZEN = 10, MAX_GRID_ROW_COUNT_ZEN = 10;
  static constexpr int ON = 1, XX = 0;
  using Layouts = std::vector<GridLayout>;

  static GridLayoutDefinitions Load();

  std::vector<GridLayoutCollection> layoutDefinitions;

  // Empty when there is no such collection.
  const Layouts& GetGridLayoutsByType(GridLayoutType type) const;
  const Layouts& GetGridLayoutsByType(GridLayout::NodeType flag) const;
  const Layouts& NormalLayouts() const { return GetGridLayoutsByType(GridLayoutType::Normal); }
  const Layouts& DotLayouts() const { return GetGridLayoutsByType(GridLayoutType::Dot); }
  const Layouts& StoneLayouts() const { return GetGridLayoutsByType(GridLayoutType::Stone); }
  const Layouts& LoopLayouts() const { return GetGridLayoutsByType(GridLayoutType::Loop); }
};

}  // namespace Tessarock

ENUM_NAMES(Tessarock::GridLayoutType, None, Normal, Dot, Stone, Loop)
