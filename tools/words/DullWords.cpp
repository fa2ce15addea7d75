/*
 * Moves words that should not be asked for to the tier Lexicon::kAccepted. SetAside does the
 * moving for both public functions, which differ in the tests they hand it. IsForm judges a word
 * by whether its supposed stem or sister form is in the lexicon, and IsPoorWheel by how many
 * answers its letters give.
 */
#include "tools/words/DullWords.h"

#include "tools/words/DefinedLevels.h"
#include "tools/words/Lexicon.h"

#include <algorithm>

namespace {

// The generator draws its wheels from these.
constexpr size_t kShortestWheel = 6, kLongestWheel = 7;
constexpr size_t kFewestAnswers = 6, kMostAnswers = 36;

bool MakesWheel(const std::string& word) {
  return word.size() >= kShortestWheel && word.size() <= kLongestWheel;
}

// Fewer are boring, more take too long.
bool IsPoorWheel(const std::string& word, size_t tier, const Lexicon& english) {
  // Counts at least tiers 0 and 1, and for a rarer word all tiers up to its own.
  const size_t answers = AnswersOf(word, english, std::max<size_t>(tier, 1)).size();
  return answers < kFewestAnswers || answers > kMostAnswers;
}

void SetAside(Lexicon& english, auto isDull) {
  // Collected first and moved afterwards, so that one pass judges all its words by the same
  // lexicon.
  std::vector<std::string> dull;
  for (size_t tier = 0; tier < Lexicon::kAccepted; ++tier)
    for (size_t letters = 3; letters <= Lexicon::kLongest; ++letters)
      for (const std::string& word : english.words(tier, letters))
        if (isDull(word, tier)) dull.push_back(word);
  for (const std::string& word : dull) english.Move(word, Lexicon::kAccepted);
}

}  // namespace

bool IsForm(const std::string& word, const Lexicon& english) {
  const auto isFormOf = [&](std::string_view ending, std::string_view stemEnding) {
    // At least two letters must be left before the ending. BERRIES leaves BERR, which is looked up
    // as BERRY.
    if (!word.ends_with(ending) || word.size() < ending.size() + 2) return false;
    const std::string stem = word.substr(0, word.size() - ending.size());
    return english.Knows(stem + std::string(stemEnding));
  };
  // Otherwise a word such as GLASS would count as the plural of GLAS if that were known.
  if (word.ends_with("SS")) return false;
  if (isFormOf("S", "") || isFormOf("ES", "") || isFormOf("IES", "Y") || isFormOf("IED", "Y"))
    return true;
  // The two forms vouch for each other: LONGER counts only if LONGEST is known, so an ordinary
  // noun in ER is not caught.
  if (isFormOf("ER", "EST") || isFormOf("EST", "ER")) return true;
  for (std::string_view ending : {"ED", "ING"}) {
    if (isFormOf(ending, "") || isFormOf(ending, "E")) return true;
    // Looks for a doubled consonant: PLANNED has stem 5 and NN before the ending, so PLAN is
    // looked up. The min gives 0 for a word shorter than the ending, which `stem > 3` then
    // rejects.
    const size_t stem = word.size() - std::min(ending.size(), word.size());
    if (word.ends_with(ending) && stem > 3 && word[stem - 1] == word[stem - 2] &&
        english.Knows(word.substr(0, stem - 1)))
      return true;
  }
  return false;
}

void SetOddFormsAside(Lexicon& english) {
  SetAside(english,
           [&](const std::string& word, size_t tier) { return tier > 0 && IsForm(word, english); });
}

void SetDullWordsAside(Lexicon& english) {
  SetOddFormsAside(english);
  SetAside(english, [&](const std::string& word, size_t) {
    return MakesWheel(word) && IsForm(word, english);
  });
  // Comes last, so that words set aside by the passes before no longer count as answers.
  SetAside(english, [&](const std::string& word, size_t tier) {
    return MakesWheel(word) && IsPoorWheel(word, tier, english);
  });
}
