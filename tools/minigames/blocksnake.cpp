// Writes the word rows of Word Snake: the odd word, which lets the snake pass, then one of a theme
// for each column.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"
#include "tools/words/UnwantedWords.h"

#include <functional>

using namespace KVQ::Minigames;

// A word of a theme loses its last letter at each bump, so whatever it begins with can be read.
static bool WearsDownWell(const std::string& word) {
  static const auto unwanted = [] {
    std::vector<UnwantedWords> lists;
    for (const char* list : {"/slurs.txt", "/crude.txt", "/delicate.txt"})
      lists.emplace_back(Files::Read(Concat(WORDS_FOLDER, list)).value(), "en");
    return lists;
  }();
  for (size_t length = word.size(); length > 2; --length)
    for (const UnwantedWords& list : unwanted)
      if (list.Holds(word.substr(0, length))) return false;
  return true;
}

int main(int argc, char** argv) {
  constexpr int kRowsOfATheme = 5, kColumns = 4;
  if (argc != 4) return 2;
  std::vector<Theme> themes = ReadThemes(Files::Read(argv[1]).value_or(""));
  // There are two seconds to read a row, and no theme is named: only words that mean one thing.
  StableRandom random(3);
  Json rows;
  for (Theme theme : themes) {
    std::erase_if(theme.plain, std::not_fn(WearsDownWell));
    theme.words = theme.plain;
    for (int i = 0; i < kRowsOfATheme && theme.words.size() >= kColumns; ++i) {
      Json words;
      for (const std::string& word : OddOneOut(themes, theme, kColumns, random)) words.Add(word);
      rows.Add(words);
    }
  }
  return !rows.empty() && Files::Write(argv[3], rows.Write()) ? 0 : 1;
}
