#pragma once
// Which words are one letter apart, and the way from one to another: for the keyboard, for the
// driver and for the program that makes the levels.

#include <set>
#include <string>
#include <vector>

namespace KVQ::Minigames::Ladder {

inline constexpr int MIN_LETTER_UNICODE = 65, MAX_LETTER_UNICODE = 91;  // "A" up to behind "Z"

using WordSet = std::set<std::string>;

// The words that differ from this one at `index` alone, in alphabetical order.
std::vector<std::string> Changes(const WordSet& words, const std::string& word, size_t index);

// The words after `start`, the last of them `target`. Empty when there is no way.
std::vector<std::string> ShortestLadder(const WordSet& words, const std::string& start,
                                        const std::string& target);

}  // namespace KVQ::Minigames::Ladder
