#include "tools/words/DefinedLevels.h"

#include "tools/words/Letters.h"
#include "tools/words/Lexicon.h"

#include <algorithm>
#include <cstdint>
#include <set>
#include <stdexcept>

namespace {

struct Stage {
  size_t letters, levels, fewestAnswers, mostAnswers;
};
constexpr Stage kStages[] = {
    {3, 4, 3, 5}, {4, 16, 3, 7}, {5, 60, 4, 11}, {6, 180, 6, 15}, {7, 300, 8, 20}};

struct Candidate {
  std::string word;
  size_t answers;
};

uint32_t PlaceOf(std::string_view word) {
  uint32_t hash = 2166136261u;
  for (char c : word) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
  return hash ^ (hash >> 15);
}

// Always the same order, in which neighbours in the alphabet do not follow one another.
std::vector<std::string> Shuffled(const std::set<std::string>& words) {
  std::vector<std::string> shuffled(words.begin(), words.end());
  std::stable_sort(shuffled.begin(), shuffled.end(),
                   [](const auto& a, const auto& b) { return PlaceOf(a) < PlaceOf(b); });
  return shuffled;
}

// GARDENS or PLAYED makes a duller wheel than GARDEN or PLAYER.
bool IsForm(const std::string& word) {
  return (word.ends_with('S') && !word.ends_with("SS")) || word.ends_with("ED") ||
         word.ends_with("ING");
}

std::string SortedLetters(std::string word) {
  std::sort(word.begin(), word.end());
  return word;
}

}  // namespace

std::vector<std::string> AnswersOf(std::string_view base, const Lexicon& english) {
  std::vector<std::string> answers;
  for (size_t letters = 3; letters <= base.size(); ++letters) {
    for (const std::string& word : english.words(0, letters)) {
      if (CanSpell(base, word)) answers.push_back(word);
    }
  }
  return answers;
}

std::vector<std::string> DefinedLevels(const Lexicon& english, std::string_view chosen) {
  std::vector<std::string> levels;
  std::set<std::string> wheels;
  for (const Stage& stage : kStages) {
    size_t end = levels.size() + stage.levels;
    for (std::string_view word : WordsIn(chosen)) {
      if (word.size() != stage.letters) continue;
      levels.emplace_back(word);
      size_t fewest = levels.size() == 1 ? 2 : 3;
      if (!english.words(0, word.size()).contains(levels.back()) ||
          AnswersOf(word, english).size() < fewest ||
          !wheels.insert(SortedLetters(levels.back())).second) {
        throw std::runtime_error("no level can be made of " + levels.back());
      }
    }

    std::vector<Candidate> more;
    for (const std::string& word : Shuffled(english.words(0, stage.letters))) {
      if (levels.size() + more.size() >= end) break;
      if (IsForm(word)) continue;
      size_t answers = AnswersOf(word, english).size();
      if (answers < stage.fewestAnswers || answers > stage.mostAnswers) continue;
      if (wheels.insert(SortedLetters(word)).second) more.push_back({word, answers});
    }
    // More to find as the player grows, in waves rather than in a straight line.
    std::stable_sort(more.begin(), more.end(),
                     [](const auto& a, const auto& b) { return a.answers / 4 < b.answers / 4; });
    for (const Candidate& candidate : more) levels.push_back(candidate.word);
  }
  return levels;
}
