/*
 * Stores words as a tree of letters in which common beginnings share nodes: CAT and CAR part after
 * A.
 */
#include "games/tiles/level/ZVTWords.h"

#include "engine/data/Text.h"

namespace KVQ::Tilewhirl {

// With nothing left from `index` on, it returns without marking a word, so an empty word leaves
// the root unmarked.
void HashLetter::AddNodes(size_t index, std::string_view letters) {
  if (index >= letters.size()) return;
  HashLetter* node = this;
  for (const char next : letters.substr(index))
    node = &node->nodes.try_emplace(next, next).first->second;
  node->isValidWord = true;
}

// A node found may be a mere beginning, such as CA; check isValidWord for a whole word. The
// pointer belongs to the tree.
const HashLetter* HashLetter::GetNode(size_t index, std::string_view letters) const {
  const HashLetter* node = this;
  for (; index < letters.size(); ++index) {
    const auto found = node->nodes.find(letters[index]);
    if (found == node->nodes.end()) return nullptr;
    node = &found->second;
  }
  return node;
}

std::string HashLetter::ToString() const {
  return Format("Node: {0} isAWord:{1} Children: {2}", letter, isValidWord ? "True" : "False",
                nodes.size());
}

}  // namespace KVQ::Tilewhirl
