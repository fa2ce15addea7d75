#pragma once
// Hands out random letters for the pet-rescue board, as frequent as they are in English. Over a
// whole run at least a quarter of the mixed draws are vowels, and a 'q' waits for its 'u'.

#include "games/rescue/words/WordBook.h"

namespace Pawlexa {

struct Letter {
  char letter = 0;
  int probability = 0;
  int numToBeat = 0;  // the weights of its table up to and with this one
};

class LetterGetter {
 public:
  // Nothing calls this yet. Mixed draws. The counter holds what the caller has drawn so far.
  static char getRandomLetter(const LetterCounts& letterOccuranceCounter);
  // Nothing calls this yet.
  static char getRandomEasyLetter(const LetterCounts& letterOccuranceCounter);
  static char Draw(bool easy, const LetterCounts& letterOccuranceCounter);

  static char getVowel();
  static char getEasyVowel();
  static char getConsonant();
  static char getEasyConsonant();

  static bool IsVowel(char letter);
  static void Reset() { vowelsGeneratedRandomly = lettersGeneratedSoFar = 0; }

 private:
  static inline int vowelsGeneratedRandomly = 0, lettersGeneratedSoFar = 0;
};

}  // namespace Pawlexa
