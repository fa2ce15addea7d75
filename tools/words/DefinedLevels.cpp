#include "tools/words/DefinedLevels.h"

#include "tools/words/DullWords.h"
#include "tools/words/Letters.h"
#include "tools/words/LevelOrder.h"
#include "tools/words/Lexicon.h"

#include <algorithm>
#include <cstdint>
#include <set>
#include <stdexcept>

namespace {

// From this level on, less usual words are asked for, too.
constexpr size_t kSecondTierLevel = 151;

constexpr Stage kStages[] = {
    {.levels = 4, .shortest = 3, .longest = 3, .fewest = 2, .most = 5, .first = 2, .last = 4},
    {.levels = 16, .shortest = 4, .longest = 4, .fewest = 3, .most = 9, .first = 4, .last = 6},
    {.levels = 60, .shortest = 5, .longest = 5, .fewest = 4, .most = 12, .first = 5, .last = 8},
    {.levels = 70, .shortest = 6, .longest = 6, .fewest = 5, .most = 19, .first = 7, .last = 10},
    {.levels = 90, .shortest = 6, .longest = 6, .fewest = 6, .most = 22, .first = 9, .last = 12},
    {.levels = 320, .shortest = 6, .longest = 7, .fewest = 6, .most = 22, .first = 11, .last = 15},
};

// Chosen by hand, a wheel may have so many answers more or less than another would.
constexpr double kChosen = 12, kLonger = 2;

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

}  // namespace

std::vector<std::string> AnswersOf(std::string_view base, const Lexicon& english, size_t lastTier) {
  std::vector<std::string> answers;
  for (size_t tier = 0; tier <= lastTier; ++tier) {
    for (size_t letters = 3; letters <= base.size(); ++letters) {
      for (const std::string& word : english.words(tier, letters)) {
        if (CanSpell(base, word)) answers.push_back(word);
      }
    }
  }
  return answers;
}

std::vector<std::string> DefinedLevels(const Lexicon& english, std::string_view chosen) {
  std::vector<std::string> levels;
  std::set<std::string> used;  // the letters of earlier levels
  std::set<std::string> left;  // of those chosen by hand
  for (std::string_view word : WordsIn(chosen)) left.emplace(word);
  LevelOrder order;
  for (const Stage& stage : kStages) {
    const size_t tier = levels.size() + 1 >= kSecondTierLevel ? 1 : 0;
    std::vector<Wheel> wheels;
    for (size_t letters = stage.shortest; letters <= stage.longest; ++letters) {
      for (const std::string& word : Shuffled(english.words(0, letters))) {
        std::vector<std::string> answers = AnswersOf(word, english, tier);
        const bool fits = answers.size() >= stage.fewest && answers.size() <= stage.most &&
                          !used.contains(SortedLetters(word));
        const double bonus = left.contains(word) ? kChosen : letters > stage.shortest ? kLonger : 0;
        if (fits && !IsForm(word, english)) wheels.push_back({word, std::move(answers), bonus});
      }
    }
    const std::vector<double> sizes = AnswersByPlace(stage, wheels);
    for (size_t place = 0; place < stage.levels && !wheels.empty();) {
      Wheel wheel = order.TakeNext(wheels, sizes[place]);
      if (!used.insert(SortedLetters(wheel.word)).second) continue;
      order.Remember(std::move(wheel.answers));
      left.erase(wheel.word);
      levels.push_back(std::move(wheel.word));
      ++place;
    }
  }
  if (!left.empty()) throw std::runtime_error("no level can be made of " + *left.begin());
  return levels;
}
