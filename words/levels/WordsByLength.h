#pragma once
// Words by their number of letters, and the ones among them that a wheel can spell. The first level
// generator keeps its word lists so, and the tool that makes the level files reads the same lists.

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Upper case, in the order of the lists.
using WordsByLength = std::map<int, std::vector<std::string>>;

// Adds the words of a JSON array of texts under its length. False, with an error in the log and
// nothing added, when the text is none.
bool AddWordList(WordsByLength& words, int length, std::string_view json);

// Keeps the first of equal words.
void DropRepeated(std::vector<std::string>& words);

// The letters of a word in order, the same for all words that make the same wheel.
std::string WheelOf(std::string_view word);

// The letters of a wheel: each may be used once in a word.
class LetterSupply {
 public:
  // Separators between the letters do not count.
  explicit LetterSupply(std::string_view wheel);

  bool CanSpell(std::string_view word) const;
  // All of `from` to `to` letters, none twice.
  std::vector<std::string> Find(const WordsByLength& words, int from, int to) const;

 private:
  std::array<uint8_t, 128> plain_{};
  std::vector<std::pair<char32_t, int>> others_;  // such as Ñ: how many
};
