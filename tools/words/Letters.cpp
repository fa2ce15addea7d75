/*
 * Brings words into the form of letter tiles, compares them by their letters, and cuts texts into
 * words or lines. Tiles are UTF-8 capitals, so a letter that keeps its accent takes two bytes or
 * more. The views that WordsIn and LinesIn return point into the text they were given, which must
 * outlive them.
 */
#include "tools/words/Letters.h"

#include <algorithm>
#include <cstddef>

namespace {

struct Accented {
  std::string_view signs[2];  // small, capital
  std::string_view plain;
  std::string_view language;  // where it keeps a tile of its own
};

constexpr Accented kAccented[] = {
    {{"á", "Á"}, "A", ""},   {{"à", "À"}, "A", ""},   {{"â", "Â"}, "A", ""},
    {{"ä", "Ä"}, "A", "de"}, {{"å", "Å"}, "A", ""},   {{"ç", "Ç"}, "C", ""},
    {{"é", "É"}, "E", ""},   {{"è", "È"}, "E", ""},   {{"ê", "Ê"}, "E", ""},
    {{"ë", "Ë"}, "E", ""},   {{"í", "Í"}, "I", ""},   {{"î", "Î"}, "I", ""},
    {{"ï", "Ï"}, "I", ""},   {{"ñ", "Ñ"}, "N", "es"}, {{"ó", "Ó"}, "O", ""},
    {{"ô", "Ô"}, "O", ""},   {{"ö", "Ö"}, "O", "de"}, {{"ú", "Ú"}, "U", ""},
    {{"ù", "Ù"}, "U", ""},   {{"û", "Û"}, "U", ""},   {{"ü", "Ü"}, "U", "de"},
    {{"œ", "Œ"}, "OE", ""},  {{"æ", "Æ"}, "AE", ""},  {{"ß", "ẞ"}, "SS", ""},
};

}  // namespace

std::string TilesOf(std::string_view word, std::string_view language) {
  std::string tiles;
  while (!word.empty()) {
    char c = word[0];
    if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z')) {
      // In ASCII a small letter differs from its capital only in this bit.
      tiles += static_cast<char>(c & ~0x20);
      word.remove_prefix(1);
      continue;
    }
    size_t length = 0;
    for (const Accented& accented : kAccented) {
      for (std::string_view sign : accented.signs) {
        if (!word.starts_with(sign)) continue;
        length = sign.size();
        // For "es", ñ becomes the tile Ñ; for "de" it becomes a plain N.
        tiles += accented.language == language ? accented.signs[1] : accented.plain;
      }
    }
    // One unknown sign, such as a hyphen or an apostrophe, rejects the whole word and not just the
    // sign.
    if (length == 0) return "";
    word.remove_prefix(length);
  }
  return tiles;
}

size_t LetterCount(std::string_view tiles) {
  // Continuation bytes are left out: AÑO has four bytes but three letters.
  return std::count_if(tiles.begin(), tiles.end(), [](char c) { return (c & 0xc0) != 0x80; });
}

bool CanSpell(std::string_view letters, std::string_view word) {
  // Once this has passed, `word` holds only signs of `letters`, which keeps the index below within
  // A to Z.
  if (word.find_first_not_of(letters) != word.npos) return false;  // true of most, and fast
  int left[26] = {};
  for (char c : letters) ++left[c - 'A'];
  // Each letter uses up one tile. TOP passes the test above for TOOT, but its only O is gone at
  // the second one.
  return std::all_of(word.begin(), word.end(), [&](char c) { return left[c - 'A']-- > 0; });
}

std::string SortedLetters(std::string_view tiles) {
  std::string sorted(tiles);
  // Sorts bytes, so the halves of such a letter may be torn apart: the result is a key to compare,
  // not a text to show.
  std::sort(sorted.begin(), sorted.end());  // Ñ, Ä, Ö and Ü differ in their second byte
  return sorted;
}

std::vector<std::string_view> WordsIn(std::string_view text) {
  std::vector<std::string_view> words;
  size_t i = 0;
  while ((i = text.find_first_not_of(" \n", i)) != text.npos) {
    // A "#" opens a comment only at the start of a word; "A#B" stays one word. The min stands in
    // for npos at the end of the text.
    size_t end = std::min(text.find_first_of(text[i] == '#' ? "\n" : " \n", i), text.size());
    if (text[i] != '#') words.push_back(text.substr(i, end - i));
    i = end;
  }
  return words;
}

std::vector<std::string_view> LinesIn(std::string_view text) {
  std::vector<std::string_view> lines;
  while (!text.empty()) {
    size_t end = std::min(text.find('\n'), text.size());
    if (end > 0) lines.push_back(text.substr(0, end));
    // The last line may lack its line break, and remove_prefix must not go beyond the end.
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return lines;
}
