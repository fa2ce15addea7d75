/*
 * Lets the autopilot's solver play a real Tilewhirl level, and checks that it is executable only
 * while the grid can be reached, not behind the open menu or after the level is completed.
 */
#include "app/player/Player.h"
#include "debug/bot/AutopilotGameplay.h"
#include "games/tiles/play/ZVTMainController.h"
#include "tests/support/GameTest.h"

using quorvale::Autopilot::AutopilotGameplay;

class TilesSolverTest : public GameTest {
 protected:
  TilesSolverTest() : GameTest(GameId::Tilewhirl) {}
};

TEST_F(TilesSolverTest, PlaysOnlyWhileTheGridIsInReach) {
  App::Player()->SetLevel(3);
  Start();
  Enter(SceneType::Game);
  Wait(3);
  AutopilotGameplay& solver = *AutopilotGameplay::OfGame()(*root_);
  solver.LevelsToTest = 10;
  solver.OnSceneLoaded(SceneType::Game);
  ASSERT_TRUE(solver.IsExecutable());

  Tap("Menu");
  Wait(1);
  EXPECT_FALSE(solver.IsExecutable());
  Tap("Close");
  Wait(1);
  // The limit of 20 steps makes a solver that gets nowhere fail the test instead of looping
  // forever.
  for (int step = 0; step < 20 && solver.IsExecutable(); ++step) solver.RunAction();
  EXPECT_TRUE(KVQ::Tilewhirl::ZVTMainController::Instance()->isLevelCompleted);
  EXPECT_FALSE(solver.IsExecutable());
}
