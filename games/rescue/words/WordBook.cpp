/*
 * Keeps words by tier and length and finds those that a pool of letters can spell. Append stores
 * each word in upper case along with a bit mask of its letters, which lets most misfits be
 * rejected without reading them. HasWord, TryFormWord, TryWordHint and AllFrom all walk the lists
 * through EachFitting and differ in what their callback keeps and when it ends the walk. They rely
 * on the walk going from short to long, so the lists have to be appended in that order.
 */
#include "games/rescue/words/WordBook.h"

#include "engine/data/Json.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace Pawlexa {

bool IsBoardLetter(char character) {
  return character >= 'a' && character <= 'z';
}

// Both cases share one slot, so "Aa" counts as two of the first letter.
LetterCounts CountLetters(std::string_view letters) {
  LetterCounts counts{};
  for (const char letter : letters) {
    if (IsBoardLetter(letter)) ++counts[letter - 'a'];
    if (letter >= 'A' && letter <= 'Z') ++counts[letter - 'A'];
  }
  return counts;
}

static uint32_t AlphabetOf(const LetterCounts& counts) {
  uint32_t alphabet = 0;
  // The mask tells which letters occur, not how often; a count of zero or less leaves its bit
  // clear.
  for (size_t i = 0; i < counts.size(); ++i) alphabet |= uint32_t{counts[i] > 0} << i;
  return alphabet;
}

std::string WordBook::FileName(Tier tier, int length) {
  constexpr const char* kNames[] = {"common_", "uncommon_", "rare_"};
  return Concat(kNames[tier], length);
}

void WordBook::Append(Tier tier, const Json& words) {
  // The length follows from how many lists the tier has already: with two in place, the next holds
  // words of 3 + 2 = 5 letters.
  const size_t length = kShortest + tiers_[tier].size();
  List& list = tiers_[tier].emplace_back();
  for (const Json& item : words) {
    std::string word = item.Text();
    uint32_t alphabet = 0;
    // A word of another length would shift all that follow it, since they are found by multiplying
    // index and length.
    bool fits = word.size() == length;
    for (char& letter : word) {
      if (IsBoardLetter(letter)) letter += 'A' - 'a';
      fits = fits && letter >= 'A' && letter <= 'Z';
      // Once a character has failed, the mask is left alone, as the shift is valid for upper-case
      // letters only.
      if (fits) alphabet |= 1u << (letter - 'A');
    }
    if (!fits) continue;
    list.letters += word;
    list.alphabets.push_back(alphabet);
  }
}

size_t WordBook::size() const {
  size_t words = 0;
  for (const auto& tier : tiers_)
    for (const List& list : tier) words += list.alphabets.size();
  return words;
}

bool WordBook::HasLength(size_t length) const {
  // The common tier alone decides which lengths are known; the other tiers may have fewer lists,
  // which IsWord checks for itself.
  return length >= kShortest && length - kShortest < tiers_[kCommon].size();
}

bool WordBook::IsWord(std::string_view upperCase) const {
  const size_t length = upperCase.size();
  if (!HasLength(length)) return false;
  const uint32_t alphabet = AlphabetOf(CountLetters(upperCase));
  for (const auto& tier : tiers_) {
    if (length - kShortest >= tier.size()) continue;
    const List& list = tier[length - kShortest];
    // Word i begins at i * length, so the third word of four letters starts at 8. The mask is
    // compared first because it is cheaper than the text. Lower-case input passes the mask but not
    // the text.
    for (size_t i = 0; i < list.alphabets.size(); ++i)
      if (list.alphabets[i] == alphabet && list.letters.compare(i * length, length, upperCase) == 0)
        return true;
  }
  return false;
}

// Never a word that is longer than a selection can be.
void WordBook::EachFitting(const LetterCounts& pool, auto goOn, Tier tier) const {
  const uint32_t missing = ~AlphabetOf(pool);
  size_t length = kShortest;
  for (const List& list : tiers_[tier]) {
    for (size_t i = 0; i < list.alphabets.size(); ++i) {
      // With C, A and T in the pool, TACO is dropped here for its O, while TATA passes and fails
      // below for its second T.
      if (list.alphabets[i] & missing) continue;
      const std::string_view word(&list.letters[i * length], length);
      // Checking a word uses up letters, so each word needs a fresh copy of the pool.
      LetterCounts left = pool;
      const auto has = [&](char letter) { return left[letter - 'A']-- > 0; };
      if (std::ranges::all_of(word, has) && !goOn(word)) return;
    }
    if (++length > kLongest) return;
  }
}

// How many of the wanted letters the word has.
static int Covered(std::string_view word, LetterCounts wanted) {
  // The counts are a copy and are used up as letters match: LEVEL covers two of a wanted E, E and
  // T.
  return int(std::ranges::count_if(word, [&](char letter) { return wanted[letter - 'A']-- > 0; }));
}

static int Total(const LetterCounts& counts) {
  return std::accumulate(counts.begin(), counts.end(), 0);
}

bool WordBook::HasWord(const LetterCounts& pool, const LetterCounts& required) const {
  bool has = false;
  for (const Tier tier : {kCommon, kUncommon, kRare})
    if (!has)
      EachFitting(
          pool,
          [&](std::string_view word) {
            // Equal totals mean that every required letter is in the word, repeated ones included.
            // The walk ends at the first such word.
            has = Covered(word, required) == Total(required);
            return !has;
          },
          tier);
  return has;
}

std::optional<std::string> WordBook::TryFormWord(const LetterCounts& charCount,
                                                 const LetterCounts* requiredChar) const {
  std::optional<std::string> found;
  EachFitting(charCount, [&](std::string_view word) {
    if (!requiredChar || Covered(word, *requiredChar) == Total(*requiredChar)) found = word;
    return !found;
  });
  return found;
}

std::optional<std::string> WordBook::TryWordHint(const LetterCounts& selected,
                                                 const LetterCounts& pool,
                                                 const Help& helpOf) const {
  // The fields are compared in the order they are declared, so covered letters outweigh help, and
  // help of any size outweighs brevity.
  struct Rank {
    int covered = 0;
    bool helps = false;
    int brevity = 0, help = 0;
    auto operator<=>(const Rank&) const = default;
  };
  constexpr int kMost = std::numeric_limits<int>::max();
  const int all = Total(selected);
  std::optional<std::string> best;
  Rank bestRank;
  const auto compare = [&](std::string_view word) {
    // The length is negated so that a shorter word ranks higher: -3 is above -4.
    const int brevity = -int(word.size()), covered = Covered(word, selected);
    // This is the best rank that a word of this length could reach. With both selected letters
    // covered by a helpful three-letter word, {2, true, -4, kMost} is below {2, true, -3, 1}, so
    // the walk can end at the first word of four.
    if (best && Rank{all, true, brevity, kMost} < bestRank) return false;  // nor will any other do
    // A word that could not win even with the greatest help is passed over without calling helpOf.
    if (best && Rank{covered, true, brevity, kMost} < bestRank) return true;
    const int help = helpOf ? helpOf(word) : 1;
    const Rank rank{covered, help > 0, brevity, help};
    // Help of 0 is still accepted, but ranks below real help at the same coverage. On a tie the
    // earlier word stays.
    if (help < 0 || (best && rank <= bestRank)) return true;
    best = word;
    bestRank = rank;
    return true;
  };
  for (const Tier tier : {kCommon, kUncommon, kRare})
    if (!best) EachFitting(pool, compare, tier);
  return best;
}

// The views point into the book's own storage, so they must not outlive it or be used after
// another Append.
std::vector<std::string_view> WordBook::AllFrom(const LetterCounts& pool) const {
  std::vector<std::string_view> words;
  EachFitting(pool, [&](std::string_view word) {
    words.push_back(word);
    return true;
  });
  return words;
}

}  // namespace Pawlexa
