// How the test bot plays the letter-tile game: an answer at each step, while nothing covers the
// grid.

#include "debug/bot/AutopilotGameplay.h"
#include "debug/bot/AutopilotManager.h"
#include "debug/bot/AutopilotTools.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/play/ZVTMainController.h"

namespace quorvale::Autopilot {
namespace {

using namespace KVQ::Tilewhirl;

// Lets the autopilot advance the tile game by granting a word per action. Scene events set and
// clear the grid reference and the scene flag, and IsExecutable reads both to decide whether the
// bot may act.
class ZVTAutopilotGameplay : public AutopilotGameplay {
 public:
  bool IsExecutable() override {
    if (!onGameScene || Wanders()) return false;
    const auto* const game = ZVTMainController::Instance();
    // A missing controller doesn't block here; RunAction tests for it again and then does nothing.
    return !(game && game->isLevelCompleted) && IsGridEnabled();
  }

  void RunAction() override {
    if (auto* const game = ZVTMainController::Instance()) game->Hack_GrantWord();
  }

  void OnSceneLoaded(SceneType sceneType) override {
    onGameScene = sceneType == SceneType::Game;
    if (onGameScene) grid = ZVTUIGrid::Instance();
  }

  void OnSceneUnloaded(SceneType) override { grid = nullptr; }

  bool IsGridEnabled() const {
    // The ray goes to the centre point, so only what lies over that point counts as covering.
    return grid &&
           AutopilotTools::RaycastOnPosition(grid->object(), grid->centerPoint->worldPosition());
  }

  void HandleLevelComplete() { AutopilotManager::Instance()->ClearIgnore(); }

 private:
  Ref<ZVTUIGrid> grid;
  bool onGameScene = false;
};

const AutopilotGameplay::Entry<ZVTAutopilotGameplay> entry(Games{GameId::Tilewhirl});

}  // namespace
}  // namespace quorvale::Autopilot
