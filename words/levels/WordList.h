#pragma once
// A long list of words that is quick to load and to search: the text of its file, one word a line
// in the order of their bytes. Vocabulary keeps its words so, and the tool that makes the level
// files reads the same.

#include <string>
#include <string_view>
#include <vector>

class WordList {
 public:
  explicit WordList(std::string lines);
  WordList(const WordList&) = delete;  // its words point into its text
  WordList& operator=(const WordList&) = delete;

  const std::vector<std::string_view>& words() const { return words_; }
  bool Holds(std::string_view word) const;
  // Those of `shortest` letters or more that use each of `letters` at most once, in their order.
  std::vector<std::string> SpelledBy(std::string_view letters, size_t shortest) const;

 private:
  const std::string text_;
  std::vector<std::string_view> words_;
};
