#pragma once
// A level of Word Bubbles: some words of one category, cut into fragments. No word of it can be
// spelled from other fragments than its own, so that finding one never spoils another.

#include <limits>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace KVQ::Minigames::Bubbles {

struct WordBubblesCategory {
  std::string Category;
  std::map<int, std::vector<std::string>> LetterWordsDic;  // by length
};
std::string ToText(const WordBubblesCategory& category);

struct WordBubblesLevelData {
  static constexpr float kNoLimit = std::numeric_limits<float>::max();

  int LevelIndex = 0;
  float TimeLength = kNoLimit;
  int FragmentsCount = 0;
};
std::string ToText(const WordBubblesLevelData& row);

class WordBubblesLevel {
 public:
  std::set<std::string> RequiredWords;  // still to find
  std::vector<std::string> Elements;
  std::string Category;
  WordBubblesLevelData LevelData;

  WordBubblesLevel() = default;
  WordBubblesLevel(const WordBubblesLevelData& row, const std::vector<std::string>& tutorialWords);
  // With the row's number of fragments or one more; fewer when the category runs out of words.
  WordBubblesLevel(const WordBubblesLevelData& row, const WordBubblesCategory& category);

  bool IsQulify(const std::string& word) { return RequiredWords.erase(word) > 0; }
  bool IsComplete() const { return RequiredWords.empty(); }

 private:
  void Add(const std::string& word, const std::vector<std::string>& pieces);
};

// The different rows of these fragments that spell the word.
std::vector<std::vector<std::string>> Spellings(std::string_view word,
                                                const std::vector<std::string>& fragments);

}  // namespace KVQ::Minigames::Bubbles
