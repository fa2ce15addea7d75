// Writes the word rows of Word Snake: the odd word, which lets the snake pass, then one of a theme
// for each column.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  constexpr int kRowsOfATheme = 5, kColumns = 4;
  if (argc != 4) return 2;
  std::vector<Theme> themes = ReadThemes(Files::Read(argv[1]).value_or(""));
  // There are two seconds to read a row, and no theme is named: only words that mean one thing.
  StableRandom random(3);
  Json rows;
  for (Theme theme : themes) {
    theme.words = theme.plain;
    for (int i = 0; i < kRowsOfATheme && theme.words.size() >= kColumns; ++i) {
      Json words;
      for (const std::string& word : OddOneOut(themes, theme, kColumns, random)) words.Add(word);
      rows.Add(words);
    }
  }
  return !rows.empty() && Files::Write(argv[3], rows.Write()) ? 0 : 1;
}
