/*
 * Reads the word categories and the level rows from JSON once, on construction, and serves level
 * lookups from memory afterwards; a missing or unparsable file just leaves its table empty.
 */
#include "minigames/memory/WordMemoryParser.h"

#include "engine/scene/Resources.h"

namespace KVQ::Minigames::WordMemory {

static Json Read(std::string_view file) {
  const auto text = Resources::Text(Concat("minigames/WordMemory/", file));
  return Json::Parse(text.value_or("")).value_or(Json());
}

WordMemoryParser::WordMemoryParser() {
  const Json categories = Read("word_categories");
  for (const auto& [name, words] : categories.Members())
    for (const Json& word : words) wordDataSource[name].push_back(word.Text());
  // Pairs are held to 3..10, so a row with 12 gives 10.
  for (const Json& row : Read("WordMemory_levels"))
    levelDataSource.push_back({row["Level"].Int(), std::max(row["Lives"].Int(), 1),
                               std::clamp(row["Pairs"].Int(), WordMemoryLevel::kFewestPairs,
                                          WordMemoryLevel::kMostPairs)});
}

WordMemoryLevel WordMemoryParser::GetWordMemoryLevelData(int level) const {
  if (levelDataSource.empty()) return {};
  // level counts rows from 0; with 20 rows, 25 gives row 19.
  return levelDataSource[std::clamp(level, 0, int(levelDataSource.size()) - 1)];
}

}  // namespace KVQ::Minigames::WordMemory
