#include "games/tiles/level/ZVTContent.h"

#include "app/App.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <map>

namespace KVQ::Tilewhirl {

static std::vector<Json> levels;
static size_t levelFilesRead = 0;
static std::map<std::string, std::vector<std::string>> lists;  // by resource, each sorted
static const ResetWith reset([] {
  levels.clear();
  levelFilesRead = 0;
  lists.clear();
});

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
  while (std::ssize(levels) < enough && levelFilesRead < files.size())
    for (const Json& level : ArrayAt(files[levelFilesRead++])) levels.push_back(level);
  return levels;
}

static const std::vector<std::string>& ListAt(const std::string& path) {
  const auto [list, isNew] = lists.try_emplace(path);
  std::vector<std::string>& words = list->second;
  if (!isNew) return words;
  for (const Json& entry : ArrayAt(path)) {
    std::string& word = words.emplace_back(entry.Text());
    if (word.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ") != word.npos) word = ToUpper(word);
  }
  if (!std::ranges::is_sorted(words)) std::ranges::sort(words);
  return words;
}

bool WordSet::Contains(std::string_view word) const {
  return std::ranges::any_of(sources, [word](const std::string& source) {
    return std::ranges::binary_search(ListAt(source), word, std::less<>());
  });
}

bool WordSet::Prepare() const {
  const auto unread =
      std::ranges::find_if(sources, [](const auto& source) { return !lists.contains(source); });
  if (unread != sources.end()) ListAt(*unread);
  return unread != sources.end();
}

}  // namespace KVQ::Tilewhirl
