#pragma once
// Where the mystery chests of a level sit, as it is stored: each layer is a JSON text in the next.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Groveline {

struct ChestData {
  ChestData() = default;
  ChestData(int wordIndex, int cellIndex, bool isCollected)
      : WordIndex(wordIndex), CellIndex(cellIndex), collected(isCollected ? 1 : -1) {}
  static std::optional<ChestData> Parse(std::string_view text);
  std::string Serialize() const;
  bool Collected() const { return collected == 1; }

  int WordIndex = -1, CellIndex = -1;  // -1 once it has left the board
  int collected = -1;
};

struct ChestLocData {
  static std::optional<ChestLocData> Parse(std::string_view text);
  std::string Serialize() const;
  std::vector<int> WordIndexes() const;
  int CollectedCount() const;

  int GameLevel = -1;
  std::vector<ChestData> ChestsData;
};

}  // namespace Groveline
