/*
 * Takes the mode in play as a value that can be kept and compared with a later one, and tells
 * whether a board is still being played.
 */
#include "events/board/PlayedMode.h"

#include "engine/data/Text.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

PlayedMode PlayedMode::Now() {
  const GameplayMode mode = PlayingLevel::CurrentGameplayMode();
  if (mode != GameplayMode::CategoryPacks) return {mode, ""};
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  return {mode, ToText(packs ? packs->current() : PlayingLevel::kNoPack)};
}

bool PlayedMode::IsNow() const {
  const PlayedMode now = Now();
  // The pack decides only between two levels of CategoryPacks; in another mode equal modes are
  // enough, whatever secondaryId holds.
  return mode == now.mode &&
         (mode != GameplayMode::CategoryPacks || secondaryId == now.secondaryId);
}

bool IsLevelInPlay() {
  const WordRegion* const board = WordRegion::instance();
  const MainController* const level = MainController::instance();
  return board && !board->lines.empty() && level && !level->IsLevelComplete();
}
