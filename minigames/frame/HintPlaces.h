#pragma once
// Of what no hint has shown yet, that which is worth one: not what the player has found himself. He
// has found a place when the last letter that he set there was right, even if it has gone back to
// the keys since, as with every hint. Only when nothing else is left is he shown that, for nothing.

#include <vector>

namespace KVQ::Minigames {

template <class Place, class IsFound>
std::vector<Place> WorthAHint(const std::vector<Place>& open, IsFound isFound) {
  std::vector<Place> unfound = open;
  std::erase_if(unfound, isFound);
  return unfound.empty() ? open : unfound;
}

}  // namespace KVQ::Minigames
