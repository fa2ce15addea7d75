#pragma once
// Of the places in a word that no hint has shown yet, those that are worth one: not what the player
// has filled rightly himself, unless nothing else is left.

#include <vector>

namespace KVQ::Minigames {

template <class IsFound>
std::vector<int> WorthAHint(const std::vector<int>& open, IsFound isFound) {
  std::vector<int> unfound = open;
  std::erase_if(unfound, isFound);
  return unfound.empty() ? open : unfound;
}

}  // namespace KVQ::Minigames
