/*
 * Lets the test bot win letter-tile levels by granting itself one answer per turn through
 * ZVTMainController. The grid is taken when the game scene loads and dropped at unloading, and a
 * turn is possible only between the two.
 */
#include "games/tiles/play/ZVTAutopilotGameplay.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Random.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/play/ZVTMainController.h"

namespace KVQ::Tilewhirl {

using This = ZVTAutopilotGameplay;

bool This::IsExecutable() const {
  if (!onGameScene) return false;
  // At or below LevelsToTest no turn is given away.
  if (App::Player()->level() > LevelsToTest && Random().Chance(0.3)) return false;
  const auto* const game = ZVTMainController::Instance();
  return !(game && game->isLevelCompleted) && IsGridEnabled();
}

bool This::IsGridEnabled() const {
  return grid && grid->IsInReach();
}

void This::RunAction() {
  if (auto* const game = ZVTMainController::Instance()) game->Hack_GrantWord();
}

void This::OnSceneLoaded(SceneType sceneType) {
  onGameScene = sceneType == SceneType::Game;
  if (onGameScene) grid = ZVTUIGrid::Instance();
}

void This::OnSceneUnloaded(SceneType) {
  grid = nullptr;
}

}  // namespace KVQ::Tilewhirl
