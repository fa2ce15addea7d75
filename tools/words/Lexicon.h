// The words of one language in their three classes. Those that are asked for stand in tiers, by how
// well people know them; the last tier is only accepted; what is refused stands in none. A word
// keeps the first tier that claimed it.
#pragma once

#include "tools/words/UnwantedWords.h"

#include <array>
#include <set>
#include <string>
#include <string_view>
#include <unordered_set>

class Lexicon {
 public:
  static constexpr size_t kTiers = 5;  // 0: everybody knows them
  static constexpr size_t kAccepted = kTiers - 1;
  static constexpr size_t kLongest = 8;       // on a wheel
  static constexpr size_t kLongestEver = 20;  // on a grid, of as many tiles

  struct Unwanted {
    UnwantedWords slurs;     // refused, and other words of their letters are only accepted
    UnwantedWords crude;     // refused
    UnwantedWords delicate;  // only accepted
  };

  explicit Lexicon(std::string_view language, Unwanted unwanted = {}, size_t longest = kLongest);

  // Words sorted by hand under the headings "common:", "uncommon:", "rare:", "rarest:", "accepted:"
  // and "refused:". It is read before the dictionaries, which it overrules. Throws
  // std::runtime_error for another heading.
  void ReadSorted(std::string_view text);
  // A dictionary, one word a line.
  void ReadDictionary(std::string_view text, size_t tier);

  // In alphabetical order, by their number of letters.
  const std::set<std::string>& words(size_t tier, size_t letters) const;
  bool Knows(const std::string& tiles) const { return seen_.contains(tiles); }
  const Unwanted& unwanted() const { return unwanted_; }

  void Move(const std::string& tiles, size_t tier);

 private:
  void Add(const std::string& tiles, size_t tier);
  bool IsNameOrAbbreviation(std::string_view word, const std::string& tiles) const;

  std::string language_;
  Unwanted unwanted_;
  size_t longest_;
  std::unordered_set<std::string> slurLetters_, refused_, seen_;
  std::array<std::array<std::set<std::string>, kLongestEver + 1>, kTiers> words_;
};
