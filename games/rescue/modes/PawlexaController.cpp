#include "games/rescue/modes/PawlexaController.h"

#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "games/rescue/Pawlexa.h"

namespace Pawlexa {

static const GameManager<PawlexaController> pawlexaManager(kPawlexa, "PawlexaController", 210);

void PawlexaController::InitKestrelSingleton() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &PawlexaController::OnSceneChange);
}

PWQGameMode* PawlexaController::currentGame() {
  if (currentMode == PawlexaGameMode::ChapterMode) return &chapterMode;
  return &dailyChallenge;
}

void PawlexaController::LoadGame(PawlexaGameMode mode) {
  currentMode = mode;
  if (!loading_.running()) loading_ = StartRoutine(LoadOnceFree());
}

// The fader drops what it is asked while it is busy, and the player would stay on a dead board.
Routine PawlexaController::LoadOnceFree() {
  while (MetaGame().IsLoadingScene()) co_await NextFrame();
  MetaGame().LoadScene(SceneType::Game, false);
}

void PawlexaController::OnSceneChange(SceneType scene) {
  if (scene == SceneType::Game) currentGame()->StartLevel();
}

}  // namespace Pawlexa
