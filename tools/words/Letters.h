// How a word is laid out as letter tiles: capitals, without the accents that its language leaves
// off on tiles. Spanish keeps its Ñ and German its Ä, Ö and Ü.
#pragma once

#include <string>
#include <string_view>
#include <vector>

// Empty when the word holds anything but letters.
std::string TilesOf(std::string_view word, std::string_view language);

// Counts letters, not bytes.
size_t LetterCount(std::string_view tiles);

// Whether the tiles of `letters` suffice for `word`, each used once. Both hold only A to Z.
bool CanSpell(std::string_view letters, std::string_view word);

// The same for all words of the same tiles.
std::string SortedLetters(std::string_view tiles);

// The words of a hand-written list; `#` makes the rest of a line a comment.
std::vector<std::string_view> WordsIn(std::string_view text);

// Without the empty ones.
std::vector<std::string_view> LinesIn(std::string_view text);
