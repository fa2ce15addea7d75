/*
 * Reads level files and word lists and keeps them per world, so that a later scene finds them
 * ready. LevelRecords reads file after file until it has enough levels; LevelFor picks from such a
 * list, or rebuilds a mirrored level once the number is past its end. WordSet::Contains searches
 * the raw texts that ListAt keeps.
 */
#include "games/tiles/level/ZVTContent.h"

#include "app/App.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "games/tiles/level/ZVTSolver.h"

#include <algorithm>
#include <map>

namespace KVQ::Tilewhirl {

static std::vector<Json>& levels = PerWorld();
static size_t& levelFilesRead = PerWorld(0);
static std::map<std::string, std::string>& lists = PerWorld();  // their texts, by resource

// In real time the first level has no frame to spare for it.
static const Step readsAhead(Games{GameId::Tilewhirl}, App::Modules(), 13, [](App&) {
  if (TextureLoader::streaming()) LevelRecords(1);
});

static Json ArrayAt(const std::string& path) {
  const Json array = Json::Parse(Resources::Text(path).value_or("")).value_or(Json());
  if (!array.IsArray()) Log::Error(path, " holds no JSON array");
  return array;
}

const std::vector<Json>& LevelRecords(int enough) {
  if (std::ssize(levels) >= enough) return levels;
  const std::vector<std::string> files =
      Resources::List(Concat("game/", App::Game(), "/Levels"), ".json");
  // The last file read may bring more than `enough`, and fewer come back when the files run out.
  // Adding levels can move the earlier ones, so hold no reference to an element across a later
  // call.
  while (std::ssize(levels) < enough && levelFilesRead < files.size())
    for (const Json& level : ArrayAt(files[levelFilesRead++])) levels.push_back(level);
  return levels;
}

Json LevelFor(int number, const std::vector<Json>& levels) {
  constexpr int kGrowing = 230;  // up to here grids are smaller than a player of the end is used to
  const int count = static_cast<int>(levels.size()), first = count > kGrowing ? kGrowing : 0;
  // With 500 levels `first` is 230 and a turn has 270: number 501 gives beyond 270 and round 1, so
  // index 230 comes mirrored. The list must not be empty, and numbers start at 1.
  const int beyond = number - 1 - first, round = beyond < 0 ? 0 : beyond / (count - first);
  if (round == 0) return levels[static_cast<size_t>(number - 1)];

  ZVTLevel level(levels[static_cast<size_t>(first + beyond % (count - first))]);
  Rows<char> letters;
  for (int y = 0; y < level.height; ++y)
    for (int x = 0; x < level.width; ++x)
      (x == 0 ? letters.emplace_back() : letters.back()).push_back(level.GetTile(x, y)->letter);
  // The low two bits of the round choose the mirroring: 1 left to right, 2 top to bottom, 3 both,
  // 4 neither.
  if (round & 1)
    for (std::vector<char>& row : letters) std::ranges::reverse(row);
  if (round & 2) std::ranges::reverse(letters);
  // Paths are stored as coordinates, which mirroring changes, so LevelOf has to find them anew.
  return LevelOf(letters, level.SortedWords()).Set("c", (number - 1) / 10).Set("lvl", number - 1);
}

static const std::string& ListAt(const std::string& path) {
  const auto [list, isNew] = lists.try_emplace(path);
  std::string& words = list->second;
  // A text that cannot be read is kept as empty and not tried again.
  if (isNew) words = Resources::Text(path).value_or("");
  const auto isSmall = [](char letter) { return letter >= 'a' && letter <= 'z'; };
  if (isNew && std::ranges::any_of(words, isSmall)) words = ToUpper(words);
  return words;
}

bool WordSet::Contains(std::string_view word) const {
  // With its quotes the entry matches whole words: "CAT" is not found inside "CATS".
  const std::string entry = Concat('"', word, '"');
  return std::ranges::any_of(
      sources, [&](const std::string& source) { return ::Contains(ListAt(source), entry); });
}

}  // namespace KVQ::Tilewhirl
