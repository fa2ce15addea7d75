#include "games/rescue/modes/PawlexaController.h"

#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "games/rescue/Pawlexa.h"

namespace Pawlexa {

using This = PawlexaController;

static const GameManager<This> manager(kPawlexa, "PawlexaController", 210);

void This::InitKestrelSingleton() {
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &This::OnSceneChange);
}

PWQGameMode* This::currentGame() {
  if (currentMode == PawlexaGameMode::ChapterMode) return &chapterMode;
  return &dailyChallenge;
}

void This::LoadGame(PawlexaGameMode mode) {
  currentMode = mode;
  if (!loading_.running()) loading_ = StartRoutine(LoadOnceFree());
}

// The fader drops what it is asked while it is busy, and the player would stay on a dead board.
Routine This::LoadOnceFree() {
  while (MetaGame().IsLoadingScene()) co_await NextFrame();
  MetaGame().LoadScene(SceneType::Game, false);
}

void This::OnSceneChange(SceneType scene) {
  if (scene == SceneType::Game) currentGame()->StartLevel();
}

}  // namespace Pawlexa
