#pragma once
// Whether the answers of a board can be traced, and cover each of its cells once.

#include "minigames/fill/WordFillLevel.h"

inline bool IsSolvable(const KVQ::Minigames::WordFill::WordFillLevel& level) {
  std::set<int> covered;
  for (size_t answer = 0; answer < level.answers.size(); ++answer)
    for (const int cell : level.Trace(answer))
      if (!covered.insert(cell).second) return false;
  return covered.size() == level.grid.size();
}
