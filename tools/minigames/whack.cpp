// Writes the levels of Whack: for each theme some sets of an odd word and four that belong
// together.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  constexpr int kSetsOfATheme = 8;
  if (argc != 4) return 2;
  const std::vector<Theme> themes = ReadThemes(Files::Read(argv[1]).value_or(""));
  StableRandom random(1);
  Json levels;
  for (const Theme& theme : themes) {
    for (int i = 0; i < kSetsOfATheme; ++i) {
      Json words;
      for (const std::string& word : OddOneOut(themes, theme, 4, random)) words.Add(word);
      levels.Add(Json().Set("words", words));
    }
  }
  return !levels.empty() && Files::Write(argv[3], levels.Write()) ? 0 : 1;
}
