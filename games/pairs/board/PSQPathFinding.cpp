/*
 * Finds lines between cells that cross no tile and have few turns, looks for a pair that can be
 * joined, and slides tiles to one side. LoadBoard copies a TileGrid into nodes, on which the
 * searches work. ValidatePath runs a depth-first search that leaves its costs and parents in the
 * nodes, so it clears them before each run. PerformMovement changes the TileGrid alone; LoadBoard
 * must run again before the next search.
 */
#include "games/pairs/board/PSQPathFinding.h"

#include "engine/data/Random.h"

#include <algorithm>
#include <span>

namespace KVQ::Pairsnap {

using enum PSQNode::NodeState;

std::vector<GridPos> TileGrid::Occupied() const {
  std::vector<GridPos> occupied;
  // Cells are stored row by row: with a width of 10, index 23 is cell (3, 2).
  for (int i = 0; i < std::ssize(cells); ++i)
    if (cells[i] >= 0) occupied.push_back({i % width, i / width});
  return occupied;
}

// ---- nodes ----

GridPos PSQNode::Direction() const {
  return _parent ? GridPos{x - _parent->x, y - _parent->y} : GridPos{};
}

void PSQNode::SetParent(PSQNode* parent) {
  _parent = parent;
  UpdateV();
}

void PSQNode::UpdateV() {
  // V counts the straight pieces of the line so far. The start has no direction, so the first step
  // makes it 1; going right, right, down gives 1, 1, 2.
  if (_parent) V = _parent->V + (_parent->Direction() == Direction() ? 0 : 1);
}

// Equal F is settled by the straight distance: (2,2) and (1,3) away are both 4 steps, but 8 comes
// before 10.
int PSQNode::CompareTo(const PSQNode& other) const {
  const std::pair own(F(), Hc), others(other.F(), other.Hc);
  return own < others ? -1 : own > others;
}

void PSQNode::Clear() {
  state = UNTESTED;
  _parent = nullptr;
  V = G = H = Hc = 0;
}

std::string PSQNode::ToString() const {
  return Format("x:{0},y:{1}, p:{2},{3},{4}", x, y, G, H, F());
}

// The squared distance, without the root: 25 for cells (3,4) apart, where Heuristic gives 7 steps.
float PSQNode::HCost(GridPos a, GridPos b) {
  return float((a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y));
}

float PSQNode::Heuristic(const PSQNode& a, const PSQNode& b) {
  return float(std::abs(a.x - b.x) + std::abs(a.y - b.y));
}

// ---- the grid ----

void PSQPathFinding::LoadBoard(const TileGrid& board) {
  Width = board.width;
  Height = board.height;
  nodes.clear();
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Width; ++x) nodes.emplace_back(x, y).isATile = board[{x, y}] >= 0;
}

PSQNode* PSQPathFinding::RandomNode() {
  // Drawn in a statement of its own, because C++ does not fix the order in which arguments are
  // evaluated.
  const int x = Random().Below(Width);
  return GetNode(x, Random().Below(Height));
}

std::string PSQPathFinding::BoardToString(
    const std::function<std::string(const PSQNode&)>& nodeString) const {
  std::string text;
  for (const PSQNode& node : nodes)
    text += Concat("|", nodeString(node), node.x == Width - 1 ? "|\n" : "");
  return text;
}

void PSQPathFinding::Clear() {
  for (PSQNode& node : nodes) node.Clear();
}

// ---- searching ----

// Which of two equal ones comes first decides the line, and with it the points. So the order is
// spelled out here, and not left to the library.
static void Sort(std::span<PSQNode*> list, auto greater) {
  const auto exchange = [&](size_t left, size_t right) {
    const bool swaps = greater(*list[left], *list[right]);
    if (swaps) std::swap(list[left], list[right]);
    return swaps;
  };
  // Three entries are not sorted like other lengths: 2a, 2b, 1 becomes 1, 2b, 2a, while the loop
  // below would keep 2a before 2b. Merging the two would change which line is found.
  if (list.size() == 3) {
    exchange(0, 1), exchange(0, 2), exchange(1, 2);
    return;
  }
  for (size_t next = 1; next < list.size(); ++next)
    for (size_t at = next; at > 0 && exchange(at - 1, at);) --at;
}

PSQPathFinding::Around PSQPathFinding::GetNeighbors(const PSQNode* node) {
  Around neighbors;
  for (const GridPos step : {GridPos{-1, 0}, {1, 0}, {0, -1}, {0, 1}})
    if (PSQNode* const next = GetNode(node->x + step.x, node->y + step.y)) neighbors.Add(next);
  return neighbors;
}

PSQPathFinding::Around PSQPathFinding::GetAdjacentValidNodes(PSQNode* fromNode) {
  Around valid;
  const float steps = fromNode->G + 1;
  for (PSQNode* const node : GetNeighbors(fromNode)) {
    if ((node->isATile && node != endNode) || node->state == CLOSED) continue;
    // A way of equal length may still take the node over, since it can have fewer turns.
    if (node->state == OPEN && steps > node->G) continue;
    node->SetParent(fromNode);
    // V follows from the parent, so this can be tested only after SetParent.
    if (node->V > MAX_LINES) continue;
    node->state = OPEN;
    node->G = steps;
    node->H = PSQNode::Heuristic(*node, *endNode);
    node->Hc = PSQNode::HCost(*node, *endNode);
    valid.Add(node);
  }
  return valid;
}

// Goes down the most promising neighbour first and stops at the first line found, which need not
// be the shortest. CLOSED marks the cells of the current way, so it cannot cross itself; a dead
// end is opened again for other ways.
bool PSQPathFinding::Search(PSQNode* currentNode) {
  currentNode->state = CLOSED;
  Around candidates = GetAdjacentValidNodes(currentNode);
  Sort({candidates.begin(), candidates.end()},
       [](const PSQNode& a, const PSQNode& b) { return a.CompareTo(b) > 0; });
  for (PSQNode* const next : candidates)
    if (next == endNode || Search(next)) return true;
  currentNode->state = OPEN;
  return false;
}

std::vector<GridPos> PSQPathFinding::ValidatePath(GridPos from, GridPos to) {
  return ValidatePath(GetNode(from.x, from.y), GetNode(to.x, to.y));
}

// Returns the cells from start to end, both included, so two neighbours give 2. Empty if there is
// no line, if a node is null, or if both are the same, as the start stays closed during the
// search.
std::vector<GridPos> PSQPathFinding::ValidatePath(PSQNode* from, PSQNode* to) {
  startNode = from;
  endNode = to;
  Clear();
  if (!from || !to || !Search(startNode)) return {};

  std::vector<GridPos> line;
  for (PSQNode* node = endNode; node->parent(); node = node->parent()) {
    node->path = true;
    line.push_back(node->cell());
  }
  line.push_back(startNode->cell());
  std::ranges::reverse(line);
  return line;
}

// The middle one of three pieces runs along some column or some row; each may have no length.
std::vector<GridPos> PSQPathFinding::AnyLine(GridPos from, GridPos to) {
  std::vector<GridPos> best;
  // Walks cell by cell over both corners and gives up at the first tile in between. From (1,1) to
  // (3,2) by column 2 the line is (1,1), (2,1), (2,2), (3,2). Among equally short lines the first
  // one tried stays.
  const auto tryCorners = [&](GridPos first, GridPos second) {
    std::vector<GridPos> line = {from};
    for (const GridPos goal : {first, second, to}) {
      for (GridPos at = line.back(); at != goal; line.push_back(at)) {
        at = at + GridPos{std::clamp(goal.x - at.x, -1, 1), std::clamp(goal.y - at.y, -1, 1)};
        if (at != to && GetNode(at.x, at.y)->isATile) return;
      }
    }
    if (best.empty() || line.size() < best.size()) best = std::move(line);
  };
  if (from == to) return {};
  for (int x = 0; x < Width; ++x) tryCorners({x, from.y}, {x, to.y});
  for (int y = 0; y < Height; ++y) tryCorners({from.x, y}, {to.x, y});
  return best;
}

std::optional<CellPair> PSQPathFinding::FindPaths(const std::vector<GridPos>& fnodes) {
  if (fnodes.empty()) return {};
  std::vector<PSQNode*> all;
  for (const GridPos cell : fnodes) all.push_back(GetNode(cell.x, cell.y));
  return FindPath(all[0], {all.begin() + 1, all.end()});
}

// Tries node0 with the others, nearest first, then drops it and goes on with the rest: for A, B, C
// that is A-B, A-C, B-C. Direct neighbours need no search. The list is sorted before ValidatePath
// runs, because that clears H.
std::optional<CellPair> PSQPathFinding::FindPath(PSQNode* node0, std::vector<PSQNode*> fnodes) {
  for (PSQNode* const target : fnodes) {
    target->H = PSQNode::Heuristic(*target, *node0);
    if (target->H == 1) return CellPair(node0->cell(), target->cell());
  }
  Sort(fnodes, [](const PSQNode& a, const PSQNode& b) { return a.H > b.H; });
  for (PSQNode* const target : fnodes)
    if (!ValidatePath(node0, target).empty()) return CellPair(node0->cell(), target->cell());
  if (fnodes.size() < 2) return {};
  return FindPath(fnodes[0], {fnodes.begin() + 1, fnodes.end()});
}

// ---- sliding ----

int PSQPathFinding::PerformMovement(TileGrid& tiles, GridPos direction) {
  const bool vertical = direction.y != 0;
  const bool toTheEnd = direction.y < 0 || direction.x > 0;
  const int lines = (vertical ? tiles.width : tiles.height) - 2;
  const int length = (vertical ? tiles.height : tiles.width) - 2;
  int moved = 0;
  for (int line = 1; line <= lines; ++line) {
    // Counted from the side that the tiles go to.
    const auto cell = [&](int place) -> int& {
      const int along = toTheEnd ? length - place : 1 + place;
      return tiles[vertical ? GridPos{line, along} : GridPos{along, line}];
    };
    for (int place = 0, target = 0; place < length; ++place) {
      if (cell(place) < 0) continue;
      if (place != target) {
        cell(target) = std::exchange(cell(place), TileGrid::EMPTY_TILE);
        ++moved;
      }
      ++target;
    }
  }
  return moved;
}

}  // namespace KVQ::Pairsnap
