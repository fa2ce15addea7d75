#pragma once
// A cell of a level's grid, with the count of what it is still needed for, and a step of a word
// search over such cells. The level owns its tiles; paths and nodes only point at them.

#include "engine/data/Json.h"

#include <string>
#include <vector>

namespace KVQ::Tilewhirl {

class Tile {
 public:
  static constexpr char InvalidChar = '_';

  Tile(int x, int y, bool isValid) : x(x), y(y), isValid(isValid) {}
  Tile(int x, int y, char letter) : x(x), y(y), letter(letter), isValid(letter != InvalidChar) {}

  int x, y;  // from the upper left corner
  char letter = InvalidChar;
  bool visited = false;            // by the search that is under way
  bool isValid;                    // belongs to the shape
  int fwords = 0;                  // paths of open answers through it
  bool removedRepeated = false;    // left early: all its words have another way
  std::vector<std::string> words;  // the open answers through it, each once

  bool HasLeft() const { return fwords < 1 || removedRepeated; }
  bool Equals(const Tile* other) const;     // Nothing calls this yet.
  bool IsNeighbor(const Tile& tile) const;  // also of itself
  std::string ToString() const;
  std::string SerializePos() const;
  Json Serialize() const;
  void Deserialize(const Json& info);  // what it does not name stays
};

using TilePath = std::vector<Tile*>;

class ZVTNode {
 public:
  ZVTNode(Tile* tile, const ZVTNode* parent) : tile(tile), parent(parent) {}

  Tile* tile;
  const ZVTNode* parent;  // none at the start of a path
  bool isValidWord = false;
  std::vector<ZVTNode> children;  // they point back, so reserve before adding any

  bool IsSameTile(const ZVTNode& node) const;  // Nothing calls this yet.
  std::string GetStringPath() const;
  TilePath GetTilesPath() const;
};

}  // namespace KVQ::Tilewhirl
