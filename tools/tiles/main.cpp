// tile-levels ENGLISH_LISTS LATER_WORDS OUTPUT_FOLDER
// Writes the levels of the letter-tile game, one a line, over several files: the game reads only as
// many as its player has reached.
#include "engine/data/Text.h"
#include "tools/tiles/TileLevelMaker.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>
#include <stdexcept>

using KVQ::Tilewhirl::TileLevelMaker;
using Path = std::filesystem::path;

static std::string TextOf(const Path& file) {
  std::ostringstream text;
  // Inserting a stream buffer that yields no character sets failbit, so an empty file throws here
  // just as a missing one does.
  if (!(text << std::ifstream(file).rdbuf()))
    throw std::runtime_error(file.string() + ": cannot be read");
  return text.str();
}

static TileLevelMaker MakerOf(const Path& lists, const Path& laterWords) {
  TileLevelMaker::Words common, unwanted;
  for (size_t length = TileLevelMaker::kShortest; length <= TileLevelMaker::kLongest; ++length) {
    const Path file = lists / "lists/CommonWords" / Concat(length, ".json");
    const Json words = Json::Parse(TextOf(file)).value();
    for (const Json& word : words) common.push_back(word.Text());
  }
  for (const char* const file : {"slurs.txt", "crude.txt"})
    for (const std::string& line : Split(TextOf(lists / file), "\n"))
      if (!line.empty()) unwanted.push_back(line);
  std::istringstream text(ToUpper(TextOf(laterWords)));
  return {common, unwanted, {std::istream_iterator<std::string>(text), {}}};
}

static constexpr int kLevelsAFile = 300;
// Write is reached only at multiples of kLevelsAFile, so a remainder would be made and then
// dropped. 1800 / 300 gives six full files.
static_assert(TileLevelMaker::kLevels % kLevelsAFile == 0);

static void Write(const std::vector<Json>& levels, const Path& folder) {
  // A last "lvl" of 299 gives 299 / 300 + 1 = 1, and 1001 without its first digit makes the name
  // Levels_001.json.
  const int files = levels.back()["lvl"].Int() / kLevelsAFile + 1;
  const Path name = Concat("Levels_", ToText(1000 + files).substr(1), ".json");
  std::ofstream file(folder / name, std::ios::binary);
  // The flush brings a full disk to light here, where the stream's destructor would swallow the
  // error. A file that did not open fails here too.
  if (!(file << "[" << Join(levels, ",\n") << "]\n").flush())
    throw std::runtime_error("the levels cannot be written");
}

int main(int count, char** arguments) {
  if (count != 4) {
    std::fprintf(stderr, "usage: tile-levels ENGLISH_LISTS LATER_WORDS OUTPUT_FOLDER\n");
    return 2;
  }
  try {
    TileLevelMaker maker = MakerOf(arguments[1], arguments[2]);
    std::filesystem::create_directories(arguments[3]);
    std::vector<Json> levels;
    // One maker goes through the numbers in order, for it carries its random numbers and the words
    // last asked from level to level. When a later level fails, the files already written stay.
    for (int number = 1; number <= TileLevelMaker::kLevels; ++number) {
      levels.push_back(maker.Make(number));
      if (number % kLevelsAFile != 0) continue;
      Write(levels, arguments[3]);
      levels.clear();
    }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return 0;
}
