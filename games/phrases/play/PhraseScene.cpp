// The game scene of the phrase game, with the one controller that its mode asks for.

#include "app/SceneManagers.h"
#include "app/scenes/GameScene.h"
#include "games/phrases/daily/SWQPhraseOfTheDayGameplayController.h"
#include "ui/audio/WGMusicController.h"
#include "ui/stage/StageScenes.h"

static void AddController(SceneObject& object) {
  if (SWQGameplayController::currentGameplayMode == SWQGameplayMode::qotd)
    object.Add<SWQPhraseOfTheDayGameplayController>();
  else
    object.Add<SWQGameplayController>();
}

static const SceneManagers::Entry controller(kPhrases, "SWQGameplayController", {SceneType::Game},
                                             50, AddController);
static const GameScene scene(kPhrases, "Game", [] {
  BuildStage(SceneType::Game, "Phrase");
  WGMusicController::PlayForLevel();
});
