#pragma once
// The rule of the picture-pair game: two tiles are joined by a line of at most three straight
// pieces through empty cells. Also slides the tiles of a board to one side. It knows nothing of
// pictures or screens.

#include "games/pairs/data/PSQLevel.h"

#include <functional>

namespace KVQ::Pairsnap {

// A number for each cell, the ring included: a tile's index, or below 0 where there is none.
struct TileGrid {
  static constexpr int EMPTY_TILE = -1;

  TileGrid(int width = 0, int height = 0)
      : width(width), height(height), cells(width * height, EMPTY_TILE) {}
  int& operator[](GridPos cell) { return cells[cell.y * width + cell.x]; }
  int operator[](GridPos cell) const { return cells[cell.y * width + cell.x]; }
  std::vector<GridPos> Occupied() const;  // row by row

  int width, height;
  std::vector<int> cells;
};

using CellPair = std::pair<GridPos, GridPos>;

class PSQNode {
 public:
  enum class NodeState { OPEN, CLOSED, UNTESTED };

  PSQNode(int x, int y) : x(x), y(y) {}

  int x, y;
  bool isATile = false;
  NodeState state = NodeState::UNTESTED;
  bool path = false;  // has been on a line that was found
  float G = 0;        // steps from the start
  float H = 0;        // steps to the end, were nothing in the way
  float Hc = 0;       // the square of the distance to the end
  float V = 0;        // straight pieces from the start

  float F() const { return G + H; }
  GridPos cell() const { return {x, y}; }
  GridPos Direction() const;  // from its parent
  PSQNode* parent() const { return _parent; }
  void SetParent(PSQNode* parent);
  void UpdateV();
  int CompareTo(const PSQNode& other) const;
  void Clear();
  std::string ToString() const;

  static float HCost(GridPos a, GridPos b);
  static float HCost(const PSQNode& a, const PSQNode& b) { return HCost(a.cell(), b.cell()); }
  static float Heuristic(const PSQNode& a, const PSQNode& b);

 private:
  PSQNode* _parent = nullptr;
};

class PSQPathFinding {
 public:
  static constexpr int MAX_LINES = 3;

  int Width = 0, Height = 0;

  void LoadBoard(const TileGrid& board);
  bool InBounds(int x, int y) const { return x >= 0 && x < Width && y >= 0 && y < Height; }
  PSQNode* GetNode(int x, int y) { return InBounds(x, y) ? &nodes[y * Width + x] : nullptr; }
  PSQNode* RandomNode();  // Nothing calls this yet.
  // Nothing calls this yet.
  std::string BoardToString(const std::function<std::string(const PSQNode&)>& nodeString) const;

  // Every cell of the first line found, both ends included; empty without one. The search never
  // comes back to a cell by a longer way, so it may miss a line that it finds from the other end.
  std::vector<GridPos> ValidatePath(GridPos from, GridPos to);
  std::vector<GridPos> ValidatePath(PSQNode* from, PSQNode* to);
  // The shortest line, by trying every one. It misses none.
  std::vector<GridPos> AnyLine(GridPos from, GridPos to);
  // Two of these tiles that can be joined, near ones first.
  std::optional<CellPair> FindPaths(const std::vector<GridPos>& fnodes);

  // `direction` as on the screen: 0,1 is up. Gives the number of tiles that moved.
  static int PerformMovement(TileGrid& tiles, GridPos direction);

 private:
  // Up to four, without a trip to the heap.
  struct Around {
    PSQNode* nodes[4];
    int count = 0;
    void Add(PSQNode* node) { nodes[count++] = node; }
    PSQNode** begin() { return nodes; }
    PSQNode** end() { return nodes + count; }
  };

  std::optional<CellPair> FindPath(PSQNode* node0, std::vector<PSQNode*> fnodes);
  bool Search(PSQNode* currentNode);
  Around GetAdjacentValidNodes(PSQNode* fromNode);
  Around GetNeighbors(const PSQNode* node);
  void Clear();

  std::vector<PSQNode> nodes;
  PSQNode *startNode = nullptr, *endNode = nullptr;
};

}  // namespace KVQ::Pairsnap
