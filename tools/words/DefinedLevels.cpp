#include "tools/words/DefinedLevels.h"

#include "tools/words/DullWords.h"
#include "tools/words/Letters.h"
#include "tools/words/LevelOrder.h"
#include "tools/words/Lexicon.h"
#include "words/levels/curve/Wave.h"

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <set>
#include <stdexcept>

namespace {

// From this level on, less usual words are asked for, too: the knob "e1_lu" of the word games.
constexpr size_t kSecondTierLevel = 49;

constexpr Stage kStages[] = {
    {.levels = 4, .shortest = 3, .longest = 3, .fewest = 2, .most = 5, .first = 2, .last = 4},
    {.levels = 8, .shortest = 4, .longest = 4, .fewest = 4, .most = 9, .first = 6, .last = 8},
    {.levels = 36, .shortest = 5, .longest = 6, .fewest = 5, .most = 18, .first = 8, .last = 13},
    {.levels = 52, .shortest = 6, .longest = 7, .fewest = 6, .most = 36, .first = 14, .last = 17.5},
    {.levels = 200, .shortest = 6, .longest = 7, .fewest = 6, .most = 36, .first = 19.3, .last = 21},
    {.levels = 700, .shortest = 6, .longest = 7, .fewest = 5, .most = 36, .first = 22, .last = 31},
};

// In effort: a wheel that was chosen by hand may be so much easier or harder than another, and one
// that another game has is taken when none else is near.
constexpr double kChosen = 6, kElsewhere = -3;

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

// On average: the game asks for the base word and draws the others, short ones last.
static double EffortOfLevel(const Wheel& wheel, size_t most) {
  std::vector<std::string> longer, others = wheel.answers;
  std::erase(others, wheel.word);
  std::copy_if(others.begin(), others.end(), std::back_inserter(longer),
               [](const std::string& word) { return word.size() > 3; });
  const size_t asked = std::min(others.size(), most - 1), drawn = std::min(longer.size(), asked);
  const double share = drawn == 0 ? 0 : static_cast<double>(drawn) / longer.size();
  return EffortOf({wheel.word}) + share * EffortOf(longer) + static_cast<double>(asked - drawn);
}

std::vector<std::string> DefinedLevels(const Lexicon& english, std::string_view chosen,
                                       const std::vector<std::string>& elsewhere) {
  std::vector<std::string> levels;
  std::set<std::string> theirs;  // the letters of the other game's
  for (const std::string& word : elsewhere) theirs.insert(SortedLetters(word));
  std::set<std::string> left;  // of those chosen by hand
  for (std::string_view word : WordsIn(chosen)) left.emplace(word);
  LevelOrder order;
  for (const Stage& stage : kStages) {
    const size_t firstLevel = levels.size() + 1;
    std::vector<Wheel> wheels;
    for (size_t letters = stage.shortest; letters <= stage.longest; ++letters) {
      for (const std::string& word : Shuffled(english.words(0, letters))) {
        Wheel wheel{word, AnswersOf(word, english, firstLevel >= kSecondTierLevel ? 1 : 0)};
        const size_t answers = wheel.answers.size();
        if (answers < stage.fewest || answers > stage.most || IsForm(word, english)) continue;
        wheel.effort = EffortOfLevel(wheel, kMostAsked);
        wheel.fewEffort = EffortOfLevel(wheel, kFewWords);
        if (theirs.contains(SortedLetters(word))) wheel.bonus = kElsewhere;
        if (left.contains(word)) wheel.bonus = kChosen;
        wheels.push_back(std::move(wheel));
      }
    }
    order.Fill(stage, firstLevel, std::move(wheels), [&](const Wheel& wheel) {
      left.erase(wheel.word);
      levels.push_back(wheel.word);
      return true;
    });
  }
  if (!left.empty()) throw std::runtime_error("no level can be made of " + *left.begin());
  return levels;
}
