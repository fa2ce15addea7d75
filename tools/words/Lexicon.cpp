#include "tools/words/Lexicon.h"

#include "tools/words/Letters.h"

#include <algorithm>
#include <stdexcept>

namespace {

// One for each tier, and the last for none.
constexpr std::string_view kHeadings[] = {
    "common:", "uncommon:", "rare:", "rarest:", "accepted:", "refused:"};

// What has none is mostly an abbreviation.
bool HasVowel(std::string_view tiles) {
  return tiles.find_first_of("AEIOUY") != tiles.npos || tiles.find("Ä") != tiles.npos ||
         tiles.find("Ö") != tiles.npos || tiles.find("Ü") != tiles.npos;
}

bool IsCapital(char c) {
  return c >= 'A' && c <= 'Z';
}

// In UTF-8, the capitals with an accent lie between "À" and "Þ".
bool BeginsWithCapital(std::string_view word) {
  return IsCapital(word[0]) || (word >= "À" && word < "ß");
}

}  // namespace

Lexicon::Lexicon(std::string_view language, Unwanted unwanted, size_t longest)
    : language_(language), unwanted_(std::move(unwanted)), longest_(longest) {
  for (const std::string& slur : unwanted_.slurs.Entries())
    slurLetters_.insert(SortedLetters(slur));
}

void Lexicon::ReadSorted(std::string_view text) {
  size_t tier = 0;
  for (std::string_view word : WordsIn(text)) {
    if (word.ends_with(':')) {
      tier = std::find(std::begin(kHeadings), std::end(kHeadings), word) - std::begin(kHeadings);
      if (tier > kTiers) throw std::runtime_error(std::string(word) + " is no heading");
    } else if (tier == kTiers) {
      refused_.insert(TilesOf(word, language_));
    } else {
      Add(TilesOf(word, language_), tier);
    }
  }
}

void Lexicon::ReadDictionary(std::string_view text, size_t tier) {
  for (std::string_view word : LinesIn(text)) {
    // Dictionaries take abbreviations and letters for short words.
    if (const size_t letters = LetterCount(word); letters < 3 || letters > longest_) continue;
    const std::string tiles = TilesOf(word, language_);
    if (HasVowel(tiles) && !IsNameOrAbbreviation(word, tiles)) Add(tiles, tier);
  }
}

bool Lexicon::IsNameOrAbbreviation(std::string_view word, const std::string& tiles) const {
  if (refused_.contains(tiles) || std::any_of(word.begin() + 1, word.end(), IsCapital)) return true;
  if (!BeginsWithCapital(word)) return false;
  if (language_ != "de") return true;
  // All German nouns have a capital, so names are listed by hand, though not their genitives.
  return tiles.ends_with('S') && refused_.contains(tiles.substr(0, tiles.size() - 1));
}

void Lexicon::Add(const std::string& tiles, size_t tier) {
  const size_t letters = LetterCount(tiles);
  if (letters < 2 || letters > longest_ || Knows(tiles)) return;
  if (unwanted_.slurs.Holds(tiles) || unwanted_.crude.Holds(tiles)) return;
  // Whatever is asked for may become a wheel.
  if (tier != kAccepted &&
      (unwanted_.delicate.Holds(tiles) || slurLetters_.contains(SortedLetters(tiles))))
    tier = kAccepted;
  seen_.insert(tiles);
  words_[tier][letters].insert(tiles);
}

const std::set<std::string>& Lexicon::words(size_t tier, size_t letters) const {
  return words_.at(tier).at(letters);
}

void Lexicon::Move(const std::string& tiles, size_t tier) {
  const size_t letters = LetterCount(tiles);
  for (auto& words : words_) words[letters].erase(tiles);
  words_[tier][letters].insert(tiles);
}
