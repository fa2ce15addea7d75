// levels WORD_LISTS CONTENT_LEVELS GAMES
// Writes the level files of all languages into the folders of the games.
#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "tools/levels/LevelMaker.h"

#include <cstdio>
#include <exception>
#include <functional>
#include <future>
#include <stdexcept>

namespace {

// The first two levels teach how to play, so the tutorials know their letters.
struct Curve {
  const char* language;
  const char* lessons[2];
  std::vector<const char*> folders;  // one for each group of players, and each way to look for it
  std::vector<const char*> skipFolders = {};
  // May differ from language, which still picks the word lists and the heading in forms.txt:
  // Groveline has its own first words but plays in en.
  const char* first = language;    // the heading of its words in first.txt
  const Curve* another = nullptr;  // with other wheels, as far as there are others
};

// Not in kCurves: it is made after the curve that points to it, in the same thread, because it
// needs that one's wheels.
const Curve kGroveline = {"en",
                          {"CAT ACT", "BE BED"},
                          {"Groveline/Levels/android/en", "Groveline/Levels/android/en_B"},
                          {"Groveline/Levels/android/en_E"},
                          "Groveline"};

const Curve kCurves[] = {
    {"en",
     {"MY GYM", "BE BED"},
     {"WordGame/Generic/Levels/android/en", "WordGame/Generic/Levels/android/en_B",
      "WordGame/Generic/Levels/en"},
     {"WordGame/Generic/Levels/android/en_E"}},
    {"en",
     {"CAT ACT", "BE BED"},
     {"Lexomire/Levels/android/en", "Lexomire/Levels/android/en_B"},
     {"Lexomire/Levels/android/en_E"},
     "en",
     &kGroveline},
    {"es",
     {"LO SOL", "UN UNA"},
     {"WordGame/Generic/Levels/android/es", "WordGame/Generic/Levels/es"}},
    {"fr",
     {"SI RIS", "OU COU"},
     {"WordGame/Generic/Levels/android/fr", "WordGame/Generic/Levels/fr"}},
    {"de",
     {"AN FAN", "AB BAD"},
     {"WordGame/Generic/Levels/android/de", "WordGame/Generic/Levels/de"}},
};

// Those below the heading of the language, such as "en:".
LevelMaker::Words WordsOf(const std::string& path, std::string_view language) {
  const auto text = Files::Read(path);
  if (!text) throw std::runtime_error(path + " cannot be read");
  LevelMaker::Words words;
  // Any line that ends in a colon switches this, so words before the first heading or below
  // another one are left out. A language without a heading gives an empty list and no error.
  bool ours = false;
  for (const std::string& line : Split(*text, "\n")) {
    if (line.starts_with('#')) continue;
    if (line.ends_with(':')) {
      ours = line == Concat(language, ":");
    } else if (ours) {
      // Without Drop, doubled spaces and blank lines would give empty words.
      for (std::string& word : Split(line, " ", EmptyParts::Drop)) words.push_back(std::move(word));
    }
  }
  return words;
}

void Write(const LevelMaker::Levels& levels, std::string_view games,
           const std::vector<const char*>& folders) {
  // All folders get the same text. A failure throws at once and leaves the folders before it
  // written.
  const std::string file = LevelFile(levels);
  for (const char* folder : folders) {
    const std::string path = Concat(games, "/", folder);
    if (!Files::MakeFolder(path) || !Files::Write(path + "/Flattened_Levels.json", file))
      throw std::runtime_error(path + " cannot be written");
  }
}

void Make(const Curve& curve, std::string_view lists, const std::string& content,
          std::string_view games, const LevelMaker::Words& elsewhere = {}) {
  const LevelMaker maker(Concat(lists, "/", curve.language),
                         WordsOf(content + "/forms.txt", curve.language));
  const LevelMaker::Levels levels =
      maker.Make({curve.lessons[0], curve.lessons[1]},
                 {WordsOf(content + "/first.txt", curve.first), elsewhere});
  Write(levels, games, curve.folders);
  // SkipCurve takes its own copy, so levels is still whole for the wheels below.
  if (!curve.skipFolders.empty()) Write(maker.SkipCurve(levels), games, curve.skipFolders);
  if (!curve.another) return;
  LevelMaker::Words wheels;
  for (const MadeLevel& level : levels) wheels.push_back(level.wheel);
  // Hands on the wheels of this curve alone, not those in elsewhere.
  Make(*curve.another, lists, content, games, wheels);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::fprintf(stderr, "usage: levels WORD_LISTS CONTENT_LEVELS GAMES\n");
    return 2;
  }
  try {
    std::vector<std::future<void>> curves;
    // The lambda may hold curve by reference, since it refers to an element of kCurves, which
    // outlives the loop.
    for (const Curve& curve : kCurves)
      curves.push_back(std::async(std::launch::async,
                                  [&] { Make(curve, arguments[1], arguments[2], arguments[3]); }));
    // get throws again what a curve threw. The first error in the order of kCurves is the one
    // printed, and only after all the others have ended, because the destructor of a future from
    // std::async waits.
    for (std::future<void>& curve : curves) curve.get();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return 0;
}
