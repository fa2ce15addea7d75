/*
 * Reads the drawn boards from text resources and hands them out by type. Load parses one text for
 * each of the four types; Parse gathers rows until a board is full, and AddNode turns each sign
 * into a node and, for an arrow, a link of the loop. The lookups return references into
 * layoutDefinitions, which hold only while that list is left unchanged.
 */
#include "games/blocks/board/GridLayoutDefinitions.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

namespace Tessarock {

static constexpr int kColumns = GridLayoutDefinitions::MAX_GRID_COLUMN_COUNT_CHALLENGE;
static constexpr size_t kNodes = kColumns * GridLayoutDefinitions::MAX_GRID_ROW_COUNT_CHALLENGE;

static void AddNode(GridLayout& layout, char sign) {
  constexpr std::pair<char, int> kArrows[] = {
      {'^', -kColumns}, {'>', 1}, {'v', kColumns}, {'<', -1}};
  // Taken before the node is added, so it is the new node's own index. An arrow `v` at cell 10
  // links to 10 + 9 = 19.
  const int cell = int(layout.gridData.size());
  // Any sign but `.` counts as on, arrows and unknown signs included.
  layout.gridData.push_back(sign == '.' ? GridLayoutDefinitions::XX : GridLayoutDefinitions::ON);
  for (const auto& [arrow, step] : kArrows)
    if (sign == arrow) layout.extraGridData.push_back({cell, cell + step});
}

GridLayoutCollection GridLayoutCollection::Parse(GridLayoutType type, std::string_view text) {
  GridLayoutCollection collection{type, type == GridLayoutType::Normal, {}};
  GridLayout layout{kColumns, {}, {}};
  for (const std::string& line : Split(text, "\n", EmptyParts::Drop)) {
    if (line.starts_with('#')) continue;
    const std::string row = Replace(Trim(line), " ", "");
    if (row.size() != kColumns) {
      Log::Error("A row of the ", type, " layouts is not ", kColumns, " wide: ", line);
      // The rows below move up into the place of a skipped row, even those of the next picture, so
      // one bad row shifts all boards after it.
      continue;
    }
    for (const char sign : row) AddNode(layout, sign);
    // Boards are told apart only by count: after 9 x 9 = 81 nodes the layout is stored and an
    // empty one takes its place.
    if (layout.gridData.size() == kNodes)
      collection.layouts.push_back(std::exchange(layout, {kColumns, {}, {}}));
  }
  if (!layout.gridData.empty()) Log::Error("The ", type, " layouts have rows left over");
  return collection;
}

GridLayoutDefinitions GridLayoutDefinitions::Load() {
  using enum GridLayoutType;
  GridLayoutDefinitions definitions;
  // A text that cannot be had gives a collection without layouts, so the type is still found.
  for (const GridLayoutType type : {Normal, Dot, Stone, Loop})
    definitions.layoutDefinitions.push_back(GridLayoutCollection::Parse(
        type, Resources::Text(Concat("games/blocks/layouts/", type)).value_or("")));
  return definitions;
}

const GridLayoutDefinitions::Layouts& GridLayoutDefinitions::GetGridLayoutsByType(
    GridLayoutType type) const {
  // Static, so that the reference returned outlives the call.
  static const Layouts none;
  const auto found =
      std::ranges::find(layoutDefinitions, type, &GridLayoutCollection::collectionType);
  return found == layoutDefinitions.end() ? none : found->layouts;
}

const GridLayoutDefinitions::Layouts& GridLayoutDefinitions::GetGridLayoutsByType(
    GridLayout::NodeType flag) const {
  switch (flag) {
    case GridLayout::NodeType::BlankSpace:
      return NormalLayouts();
    case GridLayout::NodeType::Dot:
      return DotLayouts();
    case GridLayout::NodeType::Stone:
      return StoneLayouts();
    case GridLayout::NodeType::Loop:
      return LoopLayouts();
    default:
      // Load makes no collection for None, so other flags get the empty list.
      return GetGridLayoutsByType(GridLayoutType::None);
  }
}

}  // namespace Tessarock
