// Writes the sets of Word Drop: the word to let fall, then three of one theme.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  constexpr int kSetsOfATheme = 5;
  if (argc != 4) return 2;
  const std::vector<Theme> themes = ReadThemes(Files::Read(argv[1]).value_or(""));
  StableRandom random(2);
  Json sets;
  for (const Theme& theme : themes) {
    for (int made = 0; made < kSetsOfATheme;) {
      const std::vector<std::string> set = OddOneOut(themes, theme, 3, random);
      if (ThemeOf(themes, set) != &theme) continue;  // the game would name another one
      Json words;
      for (const std::string& word : set) words.Add(word);
      sets.Add(words);
      ++made;
    }
  }
  return !sets.empty() && Files::Write(argv[3], sets.Write()) ? 0 : 1;
}
