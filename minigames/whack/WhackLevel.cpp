/*
 * Loads the word sets from a resource and deals them out in random order until the pool is empty,
 * then loads them again. Initialize accepts only complete sets, so a level drawn from the pool has
 * five words with the odd one first. The time limit comes from the player's current level, not
 * from the set drawn.
 */
#include "minigames/whack/WhackLevel.h"

#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/MinigameManager.h"

namespace KVQ::Minigames::Whack {

// Level 0 has 5 seconds, level 100 about 3.93 and level 287 about 2.5.
float WhackLevel::TimeRemaining() {
  return 5 * std::pow(timerPercentage, float(MinigameManager::Instance()->currentPlayerLevel));
}

std::string ToText(const WhackWord& word) {
  return Format("word {0}, incorrect {1}", word.word, word.incorrect);
}

std::string ToText(const WhackLevel& level) {
  Json words;
  for (const WhackWord& word : level.whackWords) words.Add(word.word);
  return Format("level {0}, words {1}", level.levelIndex, words);
}

// A set without an odd word could not be won, and of a long one the odd word must be in sight.
void WhackDataParser::Initialize() {
  if (std::exchange(initialized, true)) return;
  levels.clear();
  // A missing or unreadable resource ends as empty data, and so as an empty pool and a logged
  // error.
  const Json file =
      Json::Parse(Resources::Text("minigames/whack/levels").value_or("")).value_or(Json());
  for (size_t index = 0; index < file.size(); ++index) {
    WhackLevel level{int(index)};
    const Json& words = file[index]["words"];
    // Blank words are skipped and reading stops at five. The odd mark belongs to position 0, so a
    // set whose first word is blank fails the check below.
    for (size_t i = 0; i < words.size() && level.whackWords.size() < WhackLevel::kWords; ++i)
      if (!words[i].Text().empty()) level.whackWords.push_back({words[i].Text(), i == 0});
    if (level.whackWords.size() == WhackLevel::kWords && level.whackWords[0].incorrect)
      levels.push_back(std::move(level));
  }
  if (levels.empty()) Log::Error("Whack has no levels");
}

WhackLevel WhackDataParser::GetWhackLevel() {
  if (levels.empty()) initialized = false;
  Initialize();
  if (levels.empty()) return {};
  // Swapping the pick to the end lets it be removed without shifting the rest.
  std::swap(Random().Pick(levels), levels.back());
  WhackLevel level = std::move(levels.back());
  levels.pop_back();
  return level;
}

}  // namespace KVQ::Minigames::Whack
