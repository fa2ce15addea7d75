#pragma once
// Whether a level comes out even, in whatever way its words are spelled.

#include "minigames/bubbles/WordBubblesLevel.h"

#include <algorithm>

inline bool IsSolvable(const KVQ::Minigames::Bubbles::WordBubblesLevel& level) {
  std::vector<std::string> spent;
  for (const std::string& word : level.RequiredWords) {
    const auto spellings = KVQ::Minigames::Bubbles::Spellings(word, level.Elements);
    if (spellings.size() != 1) return false;
    spent.insert(spent.end(), spellings[0].begin(), spellings[0].end());
  }
  return !spent.empty() && std::ranges::is_permutation(spent, level.Elements);
}
