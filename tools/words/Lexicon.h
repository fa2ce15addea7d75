// The words of one language, sorted by how well people know them. Each word stands in one tier
// only: the first that claimed it.
#pragma once

#include <array>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// The words of a hand-written list; `#` makes the rest of a line a comment.
std::vector<std::string_view> WordsIn(std::string_view text);

class Lexicon {
 public:
  static constexpr size_t kTiers = 5;  // 0: everybody knows them
  static constexpr size_t kLongest = 8;

  explicit Lexicon(std::string_view language) : language_(language) {}

  // The words that are not to appear, from content/words/unwanted.txt.
  void Refuse(std::string_view text);
  // Names look like words where all nouns have a capital.
  void RefuseNames(std::string_view text);
  // Words sorted by hand under the headings "common:", "uncommon:", "rare:" and "strange:".
  void ReadFamiliar(std::string_view text);
  // A dictionary, one word a line.
  void ReadDictionary(std::string_view text, size_t tier);

  // In alphabetical order, by their number of letters.
  const std::set<std::string>& words(size_t tier, size_t letters) const;
  bool Knows(const std::string& tiles) const { return seen_.contains(tiles); }

  void Move(const std::string& tiles, size_t tier);

 private:
  void Add(std::string_view word, size_t tier);
  bool IsUnwanted(std::string_view tiles) const;

  std::string language_;
  std::set<std::string, std::less<>> unwanted_, unwantedBeginnings_, names_, seen_;
  std::array<std::array<std::set<std::string>, kLongest + 1>, kTiers> words_;
};
