#pragma once
// Where the answers of a crossword level lie, read from its record. WordRegionCrossword builds its
// grid from it.

#include <optional>
#include <string>
#include <vector>

class GameLevel;

struct CrosswordLayout {
  struct Place {
    int column, row;
    bool operator==(const Place&) const = default;
  };

  int width = 0, height = 0;                // in cells
  std::vector<std::string> answers;         // in upper case, with their stars
  std::vector<std::vector<Place>> letters;  // of each answer

  // None, with the reason in the log, when the record does not hold together: a place for each
  // answer, all letters on the grid, the same letter where two answers cross.
  static std::optional<CrosswordLayout> Read(const GameLevel& level);
};
