#pragma once
// The level files and word lists of the game. Every level has a scene of its own, so what was read
// is kept here for the next.

#include "engine/data/Json.h"

#include <climits>
#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Tilewhirl {

// The levels as they stand in their files; the first is for player level 1. Of so many only the
// files are read that are needed to have `enough`.
const std::vector<Json>& LevelRecords(int enough = INT_MAX);

// The level for that player level. Behind the last one, those with the largest grids come round
// again for ever, each time mirrored another way.
Json LevelFor(int number, const std::vector<Json>& levels);

// The words of several resources, each a JSON array. To look through their texts takes a
// millisecond, and to read all those words would hold several frames.
class WordSet {
 public:
  std::vector<std::string> sources;

  bool Contains(std::string_view word) const;  // in upper case
};

}  // namespace KVQ::Tilewhirl
