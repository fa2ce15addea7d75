// What a link that the player sends to friends tells of the level.

#include "engine/data/Text.h"
#include "ui/popups/WGScreenshotter.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

static const Answer shared(kWordGames, WGScreenshotter::LevelToShare(), [] {
  SharedLevel shared;
  const auto level = PlayingLevel::GetLevelForPlayerLevel(false);
  if (!level) return shared;
  shared.letters = level->baseWord();
  shared.name = level->levelName();
  shared.answers = GameLevel::GetWords(Replace(level->answers, "*", ""));
  if (const WordRegion* const board = WordRegion::instance())
    shared.found = board->GetCompletedWords();
  return shared;
});
