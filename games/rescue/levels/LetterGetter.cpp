#include "games/rescue/levels/LetterGetter.h"

#include "engine/data/Random.h"

#include <algorithm>

namespace Pawlexa {

using Table = std::vector<Letter>;

static Table Prepared(Table table, std::string_view without = {}) {
  std::erase_if(table, [&](Letter entry) { return without.find(entry.letter) != without.npos; });
  int sum = 0;
  for (Letter& entry : table) entry.numToBeat = sum += entry.probability;
  return table;
}

static constexpr std::string_view kHardLetters = "uyvkjxqz";
static const Table vowels =
    Prepared({{'e', 3333}, {'a', 2143}, {'o', 1970}, {'i', 1828}, {'u', 723}});
static const Table consonant = Prepared(
    {{'t', 1463}, {'n', 1090}, {'s', 1022}, {'h', 984}, {'r', 967}, {'d', 687}, {'l', 650},
     {'c', 449},  {'m', 388},  {'w', 381},  {'f', 359}, {'g', 325}, {'y', 318}, {'p', 311},
     {'b', 241},  {'v', 157},  {'k', 124},  {'j', 25},  {'x', 24},  {'q', 15},  {'z', 11}});
static const Table easyVowels = Prepared(vowels, kHardLetters);
static const Table easyConsonants = Prepared(consonant, kHardLetters);

static char Pick(const Table& table) {
  const int roll = Random().Below(table.back().numToBeat);
  return std::ranges::upper_bound(table, roll, {}, &Letter::numToBeat)->letter;
}

char LetterGetter::getVowel() {
  return Pick(vowels);
}

char LetterGetter::getEasyVowel() {
  return Pick(easyVowels);
}

char LetterGetter::getConsonant() {
  return Pick(consonant);
}

char LetterGetter::getEasyConsonant() {
  return Pick(easyConsonants);
}

char LetterGetter::getRandomLetter(const LetterCounts& letterOccuranceCounter) {
  return Draw(false, letterOccuranceCounter);
}

char LetterGetter::getRandomEasyLetter(const LetterCounts& letterOccuranceCounter) {
  return Draw(true, letterOccuranceCounter);
}

char LetterGetter::Draw(bool easy, const LetterCounts& letterOccuranceCounter) {
  ++lettersGeneratedSoFar;
  const int roll = Random().Below(100);
  if (vowelsGeneratedRandomly * 4 < lettersGeneratedSoFar || roll <= 38) {
    ++vowelsGeneratedRandomly;
    return easy ? getEasyVowel() : getVowel();
  }
  const bool hasFreeU = letterOccuranceCounter['u' - 'a'] > letterOccuranceCounter['q' - 'a'];
  for (;;) {
    const char letter = easy ? getEasyConsonant() : getConsonant();
    if (letter != 'q' || hasFreeU) return letter;
  }
}

bool LetterGetter::IsVowel(char letter) {
  return std::ranges::find(vowels, letter, &Letter::letter) != vowels.end();
}

}  // namespace Pawlexa
