/*
 * Lays the board out as rows of capitals for the Vocabulary to judge, and where it objects, swaps
 * two random free letters at a time until it no longer does or the tries run out.
 */
#include "games/rescue/levels/SideBySide.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>

namespace Pawlexa {

static constexpr int kMostTries = 300;

bool Offends(const PWQLevelData& level) {
  size_t height = 0;
  for (const auto& column : level.colData) height = std::max(height, column->letterData.size());
  std::vector<std::string> rows(height, std::string(level.colData.size(), ' '));
  for (size_t id = 0; id < level.colData.size(); ++id) {
    const ColData& column = *level.colData[id];
    for (size_t row = 0; row < column.letterData.size(); ++row)
      if (IsBoardLetter(column.letterData[row]) && !column.IsTileCrate(int(row)))
        rows[height - 1 - row][id] = char(column.letterData[row] + 'A' - 'a');
  }
  return Vocabulary::Of("en").BoardOffends(rows);
}

void MakeDecent(PWQLevelData& level, const std::vector<TilePlace>& kept) {
  if (!Offends(level)) return;
  std::vector<char*> movable;
  for (int id = 0; id < std::ssize(level.colData); ++id) {
    ColData& column = *level.colData[id];
    const std::string design = column.Design();
    for (int row = 0; row < std::ssize(column.letterData); ++row) {
      char& letter = column.letterData[row];
      const bool stays = (row < std::ssize(design) && design[row] == letter) ||
                         std::ranges::find(kept, TilePlace{id, row}) != kept.end();
      if (!stays && column.IsTileUsable(row) && IsBoardLetter(letter)) movable.push_back(&letter);
    }
  }
  for (int tries = 0; !movable.empty() && tries < kMostTries; ++tries) {
    char &one = *Random().Pick(movable), &other = *Random().Pick(movable);
    std::swap(one, other);
    if (!Offends(level)) return;
    // Undone, so the next try starts from the same board. When all 300 fail, the letters stay as
    // they were.
    std::swap(one, other);
  }
}

}  // namespace Pawlexa
