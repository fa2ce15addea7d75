#include "app/scenes/BackButtonSceneController.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "engine/ui/touch/Input.h"

static const auto described =
    Describe<BackButtonSceneController, Component>("BackButtonSceneController");

Question<bool>& BackButtonSceneController::HasWindows() {
  static auto& question = *new Question<bool>("BackButtonSceneController.HasWindows");
  return question;
}

void BackButtonSceneController::OnEnabled() {
  Input::TakeKeys(this, {this, &BackButtonSceneController::OnKey});
}

void BackButtonSceneController::OnDisabled() {
  Input::LeaveKeys(this);
}

bool BackButtonSceneController::OnKey(const KeyPress& press) {
  if (press.key != "Back" || HasWindows()()) return false;
  MetaGameBehavior& game = MetaGame();
  const SceneType scene = game.getActiveSceneType();
  if (scene == SceneType::Lobby) App::Quit();
  if (scene == SceneType::Game) game.LoadScene(SceneType::Lobby, false);
  return true;
}
