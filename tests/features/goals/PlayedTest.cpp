/*
 * Plays the game from outside, collects a goal's reward and starts again a tenth of a second
 * later: the 60 coins must be there once and the button gone.
 */
#include "tests/support/PlayedTest.h"

using GoalsPlayedTest = PlayedTest;

TEST_F(GoalsPlayedTest, ARewardComesOnceThoughTheGameIsKilledWhileTheCoinsFly) {
  const auto open = [&] {
    Run({"tap Play", "tap GoalsButton"});
    Do({"until Rows/UseAnyHint", "wait 1"});
  };
  WithoutDailyWindows(server());
  Start();
  Do({"until Play", "event none", R"(player {"level": 25})"});
  open();
  const int coins = game->Number("TopBar/Coins");
  Do({"tap TwitterPost/Go", "until Middle/Collect", "tap Middle/Collect", "wait 0.1"});
  Start();
  open();
  EXPECT_FALSE(Does("tap Middle/Collect"));
  EXPECT_EQ(game->Number("TopBar/Coins"), coins + 60);
}
