// levels WORD_LISTS FIRST_WHEELS GAMES
// Writes the level files of all languages into the folders of the games.
#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "tools/levels/LevelMaker.h"

#include <cstdio>
#include <exception>
#include <stdexcept>

namespace {

// The first two levels teach how to play, so the tutorials know their letters.
struct Curve {
  const char* language;
  const char* lessons[2];
  std::vector<const char*> folders;  // one for each group of players
};

const Curve kCurves[] = {
    {"en",
     {"MY GYM", "BE BED"},
     {"WordGame/Generic/Levels/android/en", "WordGame/Generic/Levels/android/en_B"}},
    {"en",
     {"CAT ACT", "BE BED"},
     {"Lexomire/Levels/android/en", "Lexomire/Levels/android/en_B", "Groveline/Levels/android/en",
      "Groveline/Levels/android/en_B"}},
    {"es", {"LO SOL", "UN UNA"}, {"WordGame/Generic/Levels/android/es"}},
    {"fr", {"SI RIS", "OU POU"}, {"WordGame/Generic/Levels/android/fr"}},
    {"de", {"AN FAN", "AB BAD"}, {"WordGame/Generic/Levels/android/de"}},
};

// Those below the heading of the language, such as "en:".
LevelMaker::Words FirstWheels(const std::string& path, std::string_view language) {
  const auto text = Files::Read(path);
  if (!text) throw std::runtime_error(path + " cannot be read");
  LevelMaker::Words wheels;
  bool ours = false;
  for (const std::string& line : Split(*text, "\n")) {
    if (line.starts_with('#')) continue;
    if (line.ends_with(':')) {
      ours = line == Concat(language, ":");
    } else if (ours) {
      for (std::string& word : Split(line, " ", EmptyParts::Drop))
        wheels.push_back(std::move(word));
    }
  }
  return wheels;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::fprintf(stderr, "usage: levels WORD_LISTS FIRST_WHEELS GAMES\n");
    return 2;
  }
  try {
    for (const Curve& curve : kCurves) {
      const LevelMaker maker(Concat(arguments[1], "/", curve.language));
      const std::string file = LevelFile(maker.Make({curve.lessons[0], curve.lessons[1]},
                                                    FirstWheels(arguments[2], curve.language)));
      for (const char* folder : curve.folders) {
        const std::string path = Concat(arguments[3], "/", folder);
        if (!Files::MakeFolder(path) || !Files::Write(path + "/Flattened_Levels.json", file))
          throw std::runtime_error(path + " cannot be written");
      }
    }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return 0;
}
