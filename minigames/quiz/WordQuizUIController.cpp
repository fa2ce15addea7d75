/*
 * Shows a word's definition, lays out the tiles to spell it with and moves the owl. SpellingScreen
 * reaches this game's rules and its tutorial guide through the two overrides, which hand out
 * singletons.
 */
#include "minigames/quiz/WordQuizUIController.h"

#include "engine/ui/graphics/Label.h"
#include "minigames/quiz/WordQuizManager.h"

namespace KVQ::Minigames::WordQuiz {

DESCRIBE(WordQuizUIController, SpellingScreen) {
  REQUIRED(description, owl);
}
DESCRIBE(WordQuizLetterTile, SpellingTile) {}
DESCRIBE(WordQuizFTUXManager, Component) {
  REQUIRED(wordQuizUIController, FTUXLetterTileOverlay);
}

SpellingRules& WordQuizUIController::rules() const {
  return *WordQuizManager::Instance();
}

SpellingGuide& WordQuizUIController::guide() const {
  return *WordQuizFTUXManager::Instance();
}

void WordQuizUIController::InitializeLevel(const WordQuizLevel& level) {
  description->SetText(level.definition);
  Tween::Alpha(description->object(), 1, 0.25f).From(0.f);
  BuildTiles(WordQuizManager::GetRandomizedLetters(level), level.keyboardLetterNum);
}

// While the tutorial shows, taps on placed letters are dropped, so the player can't undo what the
// guide has led to.
void WordQuizUIController::OnAnswerTileTapped(SpellingTile* tile) {
  if (!rules().ShouldShowFTUX()) SpellingScreen::OnAnswerTileTapped(tile);
}

// Running tweens are finished first, so that a quick repeat starts with the owl at rest and not
// from a shifted place.
void WordQuizUIController::Cheer() {
  Tween::CompleteAll(owl);
  Tween::PunchPosition(owl, {0, 40}, 0.5f, 3, 0);
}

void WordQuizUIController::ShakeHead() {
  Tween::CompleteAll(owl);
  Tween::PunchRotation(owl, 10, 0.8f, 5);
}

void WordQuizFTUXManager::ShowFTUX() {
  if (LeadToNextLetter(*wordQuizUIController))
    SceneObject::Copy(FTUXLetterTileOverlay, currentLetter->object())->MoveToBack();
}

}  // namespace KVQ::Minigames::WordQuiz
