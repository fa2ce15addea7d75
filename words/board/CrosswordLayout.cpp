/*
 * Turns the text of a level record into places on a grid and checks it on the way. Read takes the
 * size, pairs each answer with its start and direction, then walks along its letters over one map
 * shared by all answers. The first thing that does not fit is logged and ends the reading without
 * a layout.
 */
#include "words/board/CrosswordLayout.h"

#include "common/CUtils.h"
#include "engine/data/Log.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"

#include <map>

static constexpr int kLargestSide = 50;

std::optional<CrosswordLayout> CrosswordLayout::Read(const GameLevel& level) {
  const auto broken = [&level](std::string_view why, std::string_view what) {
    Log::Error("Crossword ", level.levelName(), ": ", why, what);
    return std::nullopt;
  };

  CrosswordLayout layout;
  const std::vector<int> size = CUtils::BuildListFromString<int>(level.gridSize, '|');
  if (size.size() != 2 || std::min(size[0], size[1]) < 1 ||
      std::max(size[0], size[1]) > kLargestSide)
    return broken("no such grid: ", level.gridSize);
  // Height comes first: "10|8" is ten rows of eight cells.
  layout.height = size[0];
  layout.width = size[1];

  layout.answers = Split(ToUpper(level.answers), "|", EmptyParts::Drop);
  const std::vector<std::string> coords = Split(level.coords, "|", EmptyParts::Drop);
  if (coords.size() != layout.answers.size())
    return broken("not a place for each answer: ", level.coords);

  std::map<std::pair<int, int>, std::string> grid;
  for (size_t i = 0; i < coords.size(); ++i) {
    const std::vector<int> place = CUtils::BuildListFromString<int>(coords[i], ',');
    if (place.size() != 3) return broken("not able to parse ", coords[i]);
    // "2,3,1" starts in row 2, column 3 and runs down, so its next letter lies in row 3 of the
    // same column.
    int row = place[0], column = place[1];
    const bool down = place[2] != 0;
    std::vector<Place>& way = layout.letters.emplace_back();
    for (const std::string& letter : Letters(WordRegion::ScrubStar(layout.answers[i]))) {
      if (column < 0 || row < 0 || column >= layout.width || row >= layout.height)
        return broken("beyond the grid: ", layout.answers[i]);
      // An occupied cell keeps its first letter, and the comparison is with that one.
      if (grid.try_emplace({column, row}, letter).first->second != letter)
        return broken("crosses another letter: ", layout.answers[i]);
      way.push_back({column, row});
      ++(down ? row : column);
    }
  }
  return layout;
}
