/*
 * Turns a parsed level file into the ordered list of levels that players go through.
 * ParseFlatLevels hands each entry to ParseLevel, logs and drops those that come back null, and
 * sorts the rest by levelIndex. One bad entry therefore costs one level, not the whole curve.
 */
#include "words/levels/curve/LevelCurve.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "words/levels/GameLevel.h"

#include <algorithm>

LevelCurve::GameLevels LevelCurve::ParseFlatLevels(const Json& file, std::string_view language) {
  GameLevels levels;
  levels.reserve(file["levels"].size());
  for (const Json& entry : file["levels"]) {
    if (auto level = ParseLevel(entry, language))
      levels.push_back(std::move(level));
    else
      Log::Error("A level of the ", language, " level file cannot be played: ", entry);
  }
  // Sorted after the drops, so a missing level leaves no gap: those behind it move up one place.
  // Levels with the same index keep their order in the file.
  std::stable_sort(levels.begin(), levels.end(),
                   [](const auto& a, const auto& b) { return a->levelIndex < b->levelIndex; });
  return levels;
}

std::shared_ptr<GameLevel> LevelCurve::ParseLevel(const Json& entry, std::string_view language) {
  for (std::string_view needed : {"l", "r", "e", "n"})
    if (entry[needed].IsNull()) return nullptr;
  if (entry["l"].Text().empty() || entry["r"].Text().empty()) return nullptr;
  const bool crossword = !entry["m"].Text().empty();
  // A layout in "m" makes the level a crossword, which cannot be laid out without its grid size.
  if (crossword && entry["g"].IsNull()) return nullptr;

  auto level = std::make_shared<GameLevel>();
  level->word = entry["l"].Text();
  level->answers = entry["r"].Text();
  GameLevel::Words extraWords = GameLevel::GetWords(entry["e"].Text());
  for (const std::string& more : GameLevel::GetWords(entry["d"].Text())) extraWords.push_back(more);
  level->extraWords = level->availExtraReq = Join(extraWords, "|");
  const std::string name = entry["n"].Text();
  level->SetLevelName(name.empty() ? level->baseWord() : name);
  if (crossword) {
    level->coords = entry["m"].Text();
    level->gridSize = entry["g"].Text();
  }
  // -1 stands for an unknown time; LevelSkip passes over such levels when it looks for an easy
  // one.
  level->avgCompletionTime = static_cast<float>(entry["c_t"].Double(-1));
  level->actualWordCount = static_cast<int>(GameLevel::GetWords(level->answers).size());
  level->language = language;
  return level;
}
