#include "minigames/quiz/WordQuizUIController.h"

#include "engine/ui/graphics/Label.h"
#include "minigames/quiz/WordQuizManager.h"

namespace KVQ::Minigames::WordQuiz {

using This = WordQuizUIController;
using Guide = WordQuizFTUXManager;
static const auto described = Describe<This, SpellingScreen>("WordQuizUIController")
                                  .Required("description", &This::description)
                                  .Required("owl", &This::owl);
static const auto describedTile = Describe<WordQuizLetterTile, SpellingTile>("WordQuizLetterTile");
static const auto describedGuide =
    Describe<Guide, Component>("WordQuizFTUXManager")
        .Required("wordQuizUIController", &Guide::wordQuizUIController)
        .Required("FTUXLetterTileOverlay", &Guide::FTUXLetterTileOverlay);

SpellingRules& This::rules() const {
  return *WordQuizManager::Instance();
}

SpellingGuide& This::guide() const {
  return *Guide::Instance();
}

void This::InitializeLevel(const WordQuizLevel& level) {
  description->SetText(level.definition);
  Tween::Alpha(description->object(), 1, 0.25f).From(0.f);
  BuildTiles(WordQuizManager::GetRandomizedLetters(level), level.keyboardLetterNum);
}

void This::OnAnswerTileTapped(SpellingTile* tile) {
  if (!rules().ShouldShowFTUX()) SpellingScreen::OnAnswerTileTapped(tile);
}

void This::Cheer() {
  Tween::CompleteAll(owl);
  Tween::PunchPosition(owl, {0, 40}, 0.5f, 3, 0);
}

void This::ShakeHead() {
  Tween::CompleteAll(owl);
  Tween::PunchRotation(owl, 10, 0.8f, 5);
}

void Guide::ShowFTUX() {
  if (LeadToNextLetter(*wordQuizUIController))
    SceneObject::Copy(FTUXLetterTileOverlay, currentLetter->object())->MoveToBack();
}

}  // namespace KVQ::Minigames::WordQuiz
