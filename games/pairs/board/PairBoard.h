#pragma once
// A picture-pair board without its screen: which tile lies where, and all that changes it. Every
// change is made at once, in the level's own record. PSQBoardController shows it; tests and
// benchmarks play it bare. Tiles are known by their index in the level.

#include "games/pairs/board/PSQPathFinding.h"

namespace KVQ::Pairsnap {

struct PSQCollection;

class PairBoard {
 public:
  static constexpr int EMPTY_TILE = TileGrid::EMPTY_TILE;
  // Up, right, down, left.
  static constexpr GridPos movDirections[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  static constexpr GridPos adjacentPos[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};

  PSQLevel* CurrentLevel = nullptr;  // outlives the board
  int Width = 0, Height = 0;         // with the ring
  TileGrid tilesIndex;
  std::optional<CellPair> validPair;  // found last; the hint
  PSQMovementMechanic movementMechanic{};
  int directionIndex = 0;
  int NextDirection() const {  // after the next match
    return (directionIndex + (movementMechanic == PSQMovementMechanic::FOUR_DIRECTIONS)) % 4;
  }

  // What has changed here and is still to be shown.
  bool shuffleUpdate = false, needsMovementUpdate = false;
  bool isLevelCompleted = false;
  bool IsLocked() const { return shuffleUpdate || needsMovementUpdate || isLevelCompleted; }

  void LayOut(PSQLevel& level);
  // From the first to the second; empty when they cannot be joined.
  std::vector<GridPos> LineBetween(int tile1, int tile2);
  // Then the others slide; if none does, a next move is made sure of at once.
  void RemovePair(int tile1, int tile2);
  // Shuffles until there is a pair to join. A board without two equal tiles counts as cleared.
  void LoadPathdFindingAndValidateBoard();
  bool CheckValidPairs();
  void ShuffleBoard();
  void GroupTiles();  // anew, after their pictures have changed

  // ---- timed objects, for a new level ----
  // Gives all tiles that could have had one; the first `count` have.
  std::vector<int> SetTimedObject(int count, bool outerEdge, PSQTileData::Type type);
  void SetupCollections(int items);
  // That of the level's pictures. One that is paid takes no more, so a mark would mean nothing.
  const PSQCollection* OpenCollection() const;
  std::vector<int> GetOuterEdgeTiles() const;  // those that keep away from the outer edge
  bool HasSameAdjacentTiles(int tile) const;

  std::string TilesToString() const;

 private:
  struct Group {
    int sprite;
    std::vector<int> tiles;
  };

  PSQTileData& data(int tile) const { return CurrentLevel->LevelTiles[tile]; }
  void Place(int tile, GridPos cell);
  void RemoveTile(int tile);
  void PerformMovementMechanic();
  void BringTogether(int tile1, int tile2);
  bool Suits(int tile, PSQTileData::Type type) const;

  std::vector<Group> tilesBySprite;  // of those still there, by their first tile
  PSQPathFinding pathFinding;
};

}  // namespace KVQ::Pairsnap
