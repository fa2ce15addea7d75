#pragma once
// A level: letter tiles laid over a shape, its answers, and every path that spells one. It knows
// which tiles leave when an answer is found. The game reads levels from files; tools/tiles builds
// them, and plays them through by the same rules.

#include "games/tiles/level/Tile.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Tilewhirl {

class ZVTLevelProgress;

template <class T>
using Rows = std::vector<std::vector<T>>;  // [row][column]

class ZVTShape {
 public:
  ZVTShape() = default;
  ZVTShape(const ZVTShape&) = delete;  // paths point into the grid
  ZVTShape& operator=(const ZVTShape&) = delete;

  std::vector<Tile> grid;  // row by row from the top
};

class ZVTLevel : public ZVTShape {
 public:
  explicit ZVTLevel(const Json& serialized) { Deserialize(serialized); }
  explicit ZVTLevel(const Rows<int>& layout);  // above 0: a tile, still without a letter
  explicit ZVTLevel(const Rows<char>& layout);

  int chapter = 0, level = 0;
  int width = 0, height = 0;
  int lettersCount = 0;
  std::map<std::string, std::vector<TilePath>> words;
  int wordsCount() const { return static_cast<int>(words.size()); }

  // Shorter words first, then by the alphabet: the order of the lines, also in the save.
  static int CompareWords(std::string_view x, std::string_view y);
  std::vector<std::string> SortedWords() const;

  // ---- tiles ----
  Tile* GetTile(int x, int y) { return &grid.at(static_cast<size_t>(y * width + x)); }
  bool IsValidTile(int x, int y) { return GetTile(x, y)->isValid; }  // Nothing calls this yet.
  TilePath ValidTiles();
  // Those that are not visited, around that place and on it.
  TilePath GetNeighbors(int x, int y);
  TilePath GetNeighbors(const Tile& tile) { return GetNeighbors(tile.x, tile.y); }

  // ---- play ----
  // The answer needs its tiles no longer, on any of its paths.
  void ReleaseTilesOf(const std::string& answer);
  // Takes the tile off if each of its words has a whole path without it, and then those of the
  // paths that this breaks. Adds all that leave to `removed`.
  bool RemoveIfDispensable(Tile& tile, TilePath& removed);

  // ---- the saved game; these three stand in ZVTLevelProgress.cpp, which the tool goes without
  // ----
  ZVTLevelProgress& progress();
  void LoadProgress();
  std::string GetUniqueId() const;  // of its content: "[A,A,C,T][ACT,CAT]"

  // ---- building ----
  void AddWord(const std::string& word, const TilePath& path);
  void AddLetters(const std::function<char()>& randomLetter);  // to the tiles that no word uses
  void ClearLevelGen();
  bool IsValidLevel() const;  // every tile is needed
  void Deserialize(const Json& serialized);
  Json Serialize() const;
  std::string GridToString(bool wordsCounter) const;

 private:
  void AddTile(const Tile& tile);

  std::shared_ptr<ZVTLevelProgress> progress_;
};

}  // namespace KVQ::Tilewhirl
