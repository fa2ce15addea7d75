// Writes the categories of Word Bubbles, and beside them its level table.

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "minigames/frame/themes/Themes.h"

#include <algorithm>

using namespace KVQ::Minigames;

static constexpr int kLevels = 600;

// Only themes that have words of every length.
static std::string Categories(const std::string& table) {
  std::string file = "Category,3,4,5,6,7,8";
  for (const Theme& theme : ReadThemes(table)) {
    std::vector<std::string> cells{theme.name};
    for (size_t length = 3; length <= 8; ++length) {
      std::vector<std::string> words = theme.words;
      std::erase_if(words, [length](const std::string& word) { return word.size() != length; });
      cells.push_back(Join(words, "-"));
    }
    if (std::ranges::count(cells, "") == 0) file += "\n" + Join(cells, ",");
  }
  return file;
}

// Fragments grow in waves of five levels, and the seconds for each shrink from six to four. The
// first two levels have no clock.
static std::string Levels() {
  constexpr int kOneMoreFrom[] = {1, 3, 6, 10, 16, 25, 40, 60, 100, 160, 260, 400};
  constexpr int kWave[] = {-1, 0, 1, 0, 2};
  std::string file = "Level,Time,Fragments";
  for (int level = 0; level < kLevels; ++level) {
    const int stage = int(std::ranges::upper_bound(kOneMoreFrom, level) - kOneMoreFrom);
    const int fragments = 4 + stage + (level > 0 ? kWave[level % 5] : 0);
    const int seconds = fragments * (6 * kLevels - 2 * level) / kLevels;
    file += Concat("\n", level, ",", level < 2 ? "&" : ToText(seconds), ",", fragments);
  }
  return file;
}

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  const std::string file = argv[3], folder = file.substr(0, file.rfind('/') + 1);
  const std::string categories = Categories(Files::Read(argv[1]).value_or(""));
  const bool written = Contains(categories, "\n") && Files::MakeFolder(folder) &&
                       Files::Write(folder + "WordBubblesLevelData.csv", Levels()) &&
                       Files::Write(file, categories);
  return written ? 0 : 1;
}
