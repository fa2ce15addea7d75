/*
 * Turns text into code points and back, so that a phrase can be handled by index.
 */
#include "games/phrases/level/Phrases.h"

#include "engine/data/Text.h"

std::u32string Phrases::Letters(std::string_view text) {
  std::u32string letters;
  for (const std::string& composed : ::Letters(text)) {
    size_t at = 0;
    // One code point is taken from each composed letter, so an index here counts letters, not
    // bytes.
    letters += NextCodePoint(composed, at);
  }
  return letters;
}

std::string Phrases::Text(std::u32string_view letters) {
  std::string text;
  for (const char32_t letter : letters) AppendCodePoint(text, letter);
  return text;
}

std::string Phrases::Text(char32_t letter) {
  return Text(std::u32string_view(&letter, 1));
}

// All our alphabets have two cases.
bool Phrases::IsLetter(char32_t c) {
  return ToUpper(Text(c)) != ToLower(Text(c));
}
