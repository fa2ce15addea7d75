// One language's part of a list of words that nobody should read by accident: slurs.txt, crude.txt
// or delicate.txt of content/words. Their words are turned by thirteen letters, and a star stands
// for any ending.
#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

class UnwantedWords {
 public:
  UnwantedWords() = default;
  // Those below the heading of the language, such as "en:", and below "all:".
  UnwantedWords(std::string_view text, std::string_view language);

  bool Holds(std::string_view tiles) const;
  // As tiles, without their stars.
  std::vector<std::string> Entries() const;

 private:
  std::set<std::string, std::less<>> whole_, beginnings_;
};
