// Writes the word sets of Word Arrows: below a heading, lines of an odd word and four that belong
// together.

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "minigames/frame/themes/Themes.h"

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  constexpr int kSetsOfATheme = 6;
  if (argc != 4) return 2;
  const std::vector<Theme> themes = ReadThemes(Files::Read(argv[1]).value_or(""));
  StableRandom random(5);
  std::string sets = "odd,alike,alike,alike,alike\n";
  for (const Theme& theme : themes)
    for (int i = 0; i < kSetsOfATheme; ++i)
      sets += Join(OddOneOut(themes, theme, 4, random), ",") + "\n";
  return !themes.empty() && Files::Write(argv[3], sets) ? 0 : 1;
}
