/*
 * Finds ladders by spreading out from the target, one changed letter at a time, until the start
 * turns up.
 */
#include "minigames/ladder/Rungs.h"

#include <deque>
#include <map>

namespace KVQ::Minigames::Ladder {

std::vector<std::string> Changes(const WordSet& words, const std::string& word, size_t index) {
  std::vector<std::string> changes;
  // An index behind the end has nothing to change; writing there would be out of bounds.
  if (index >= word.size()) return changes;
  std::string candidate = word;
  for (int letter = MIN_LETTER_UNICODE; letter < MAX_LETTER_UNICODE; ++letter) {
    candidate[index] = char(letter);
    if (candidate != word && words.contains(candidate)) changes.push_back(candidate);
  }
  return changes;
}

// Searches from the target, so that each word that is found knows its next one.
std::vector<std::string> ShortestLadder(const WordSet& words, const std::string& start,
                                        const std::string& target) {
  std::map<std::string, std::string> next{{target, ""}};
  // Nearer words are visited first and emplace keeps the first entry, so the way found is a
  // shortest one. From DOT, COT gets DOT as its next word, then CAT gets COT.
  for (std::deque open{target}; !open.empty() && !next.contains(start); open.pop_front())
    for (size_t index = 0; index < target.size(); ++index)
      for (const std::string& word : Changes(words, open.front(), index))
        if (next.emplace(word, open.front()).second) open.push_back(word);

  std::vector<std::string> ladder;
  // The target's empty entry ends the walk. A start that was not reached, or that equals the
  // target, gives an empty ladder.
  for (std::string word = next[start]; !word.empty(); word = next[word]) ladder.push_back(word);
  return ladder;
}

}  // namespace KVQ::Minigames::Ladder
