// The share button of a level, and what the link that it sends to friends tells of the level.

#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Text.h"
#include "ui/popups/WGScreenshotter.h"
#include "ui/stage/StagePart.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

// The first levels belong to the tutorials.
static const StagePart button(kWordGames, StagePart::Wheel, 90, "words/flow/Share",
                              [] { return MetaGame().PlayerLevel() > 5; });

static constexpr Games kWithLinks{GameId::Lexomire, GameId::Pocketril, GameId::Groveline};
static const Answer shared(kWithLinks, WGScreenshotter::LevelToShare(), [] {
  // Also a daily level or one of a pack: what the picture shows.
  const WordRegion* const board = WordRegion::instance();
  auto level = board ? board->gameLevel : nullptr;
  if (!level) level = PlayingLevel::GetLevelForPlayerLevel(false);
  SharedLevel shared;
  shared.letters = level->baseWord();
  shared.name = level->levelName();
  shared.answers = GameLevel::GetWords(Replace(level->answers, "*", ""));
  if (board) shared.found = board->GetCompletedWords();
  return shared;
});
