#pragma once
// The constants of the letter-tile game: what levels are built from, and what a word earns. They
// are part of ZVTGameEcon, and stand apart so that the level tool can read them without the game.

#include "games/tiles/level/ZVTLevel.h"

#include <array>
#include <map>
#include <vector>

namespace KVQ::Tilewhirl {

struct Letter {
  char letter;
  int dist;  // its share of English text, in thousandths of a percent
};

struct ZVTTables {
  static const std::vector<Letter> lettersDist;
  static const std::vector<Rows<char>> ftux;    // grids of four letters
  static const std::vector<Rows<int>> layouts;  // shapes of 4 to 20 tiles, the small ones first

  // A scheme of points, which no level uses at present.
  static const std::vector<std::array<int, 2>> levelDefinitions;
  static constexpr int LetterRemoval = 10;
  static const std::map<int, int> WordPoints;
  static constexpr std::array<float, 5> requiredPorcentages{0.3f, 0.4f, 0.5f, 0.6f, 0.7f};
};

struct LettersReward {
  static int GetRewardByWordLength(size_t length) { return length < 6 ? 1 : 2; }  // free letters
};

}  // namespace KVQ::Tilewhirl
