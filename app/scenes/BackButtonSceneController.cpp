#include "app/scenes/BackButtonSceneController.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/touch/Input.h"
#include "engine/ui/touch/Reach.h"

#include <algorithm>

DESCRIBE(BackButtonSceneController, Component) {}

void BackButtonSceneController::OnEnabled() {
  Input::TakeKeys(this, {this, &BackButtonSceneController::OnKey});
}

void BackButtonSceneController::OnDisabled() {
  Input::LeaveKeys(this);
}

// Not while a window has just gone, and what dimmed the scene still lies over it.
static bool TakesTaps(const SceneObject& scene) {
  return std::ranges::any_of(scene.GetAllBelow<Control>(),
                             [](const Control* control) { return IsInReach(*control); });
}

bool BackButtonSceneController::OnKey(const KeyPress& press) {
  if (press.key != "Back" || HasWindows()()) return false;
  if (!TakesTaps(*object())) return true;
  MetaGameBehavior& game = MetaGame();
  const SceneType scene = game.getActiveSceneType();
  // Whoever has chosen another scene no longer means the whole game with the key.
  const bool another = game.IsLoadingScene() || Scenes::IsComing(LoadKind::kOverlay);
  const auto name = [&](SceneType type) { return game.GetSceneNameFromSceneType(type); };
  if (name(scene) == name(SceneType::Lobby)) {  // which is one with the game in some
    if (!another) App::Quit();
  } else if (scene == SceneType::Game) {
    game.LoadScene(SceneType::Lobby, false);
  }
  return true;
}
