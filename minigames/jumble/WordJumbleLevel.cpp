/*
 * Draws the words of a level from two resource files, one with words by category and length, the
 * other with the word lengths for each level. The parser reads both once at its start; getLevel
 * then picks a category that was not used lately and lets the WordJumbleLevel constructor draw the
 * words. If a file can't be read, the level comes out empty.
 */
#include "minigames/jumble/WordJumbleLevel.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/scene/Resources.h"

#include <algorithm>
#include <map>

namespace KVQ::Minigames::WordJumble {

DESCRIBE(WordJumbleDataParser, Component) {
  FIELDS(wordData, maxWithoutRepeat, perLevelDataFile);
}

WordJumbleLevel::WordJumbleLevel(std::string name, const Json& words, const Json& level)
    : category(std::move(name)) {
  std::map<int, std::vector<std::string>> byLength;
  for (int length = 3; length <= 7; ++length)
    if (const std::string text = words[ToText(length)].Text(); !text.empty())
      byLength[length] = Split(text, "-");
  if (byLength.empty()) return;
  // A length that stands in for another must not bring the same word again.
  auto unused = byLength;
  for (const std::string& piece : Split(level["WordLength"].Text(), "-")) {
    // Refilled once each word has been drawn, so repeats are possible from then on; min_element
    // also needs at least one list to point at.
    if (unused.empty()) unused = byLength;
    const int wanted = Json(piece).Int();
    // On a tie the shorter length wins, as the map is sorted and min_element keeps the first:
    // wanted 4 with lengths 3 and 5 gives 3.
    const auto nearest = std::ranges::min_element(
        unused, {}, [wanted](const auto& list) { return std::abs(list.first - wanted); });
    levelWords.push_back(Random().Pick(nearest->second));
    std::erase(nearest->second, levelWords.back());
    if (nearest->second.empty()) unused.erase(nearest);
  }
}

static Json Read(const std::string& resource) {
  const Json file = Json::Parse(Resources::Text(resource).value_or("")).value_or(Json());
  if (file.Members().empty()) Log::Error("The word file ", resource, " cannot be read");
  return file;
}

void WordJumbleDataParser::InitKestrelSingleton() {
  availableData = Read(wordData);
  levelData = Read(perLevelDataFile);
  for (const JsonMember& category : availableData.Members()) availableKeys.push_back(category.name);
}

WordJumbleLevel WordJumbleDataParser::getLevel(int currentLevel) {
  if (availableKeys.empty() || levelData.Members().empty()) return {};
  // A copy, because the name is removed from the list next and is still needed afterwards.
  const std::string category = Random().Pick(availableKeys);
  std::erase(availableKeys, category);
  usedKeys.push_back(category);
  // Of few categories only half are held back, so that there is always a choice.
  const int all = int(availableData.size());
  // With 8 categories the limit is 4, so the fifth call frees the first category again. The limit
  // is below the number of categories, which leaves at least one to pick next time.
  if (std::ssize(usedKeys) > (all > maxWithoutRepeat ? maxWithoutRepeat : all / 2)) {
    availableKeys.push_back(usedKeys.front());
    usedKeys.erase(usedKeys.begin());
  }
  const Json& entry = levelData[ToText(currentLevel)];
  return {category, availableData[category],
          entry.IsNull() ? levelData.Members().back().value : entry};
}

}  // namespace KVQ::Minigames::WordJumble
