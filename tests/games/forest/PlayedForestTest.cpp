/*
 * Plays a newcomer's way by text commands, from the first level to the second forest, with a new
 * start in between.
 */
#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

using PlayedForestTest = PlayedTest;

TEST_F(PlayedForestTest, ANewcomerGrowsTheFirstForestAndOpensTheChestOfTheSecond) {
  Start("--game Groveline");
  Run({"until Play", "idle", "tap Play"});
  for (int level = 1; level <= 5; ++level)
    Run({"wait 3", "solve", "until Continue", "wait 2",
         level < 5 ? "tap Continue" : "tap GrowForest"});
  Run({"until FirstTip", "wait 1"});
  EXPECT_FALSE(Contains(game->Do("tree"), "/Windows/"));  // the daily bonus waits
  for (int tree = 0; tree < 4; ++tree) Run({"tap Grow", "wait 3"});

  // Starting anew after four trees shows that growth is kept: the text must say 4/10, and the
  // second loop goes on at 4 to plant the remaining six.
  Start("--game Groveline");
  Run({"until Play", "idle", "wait 1", "tap Dock/Forest", "until Grow", "wait 1"});
  EXPECT_EQ(game->Text("Growth/Text"), "GROWTH 4/10");
  for (int tree = 4; tree < 10; ++tree) Run({"tap Grow", "wait 3"});
  Run({"until NextForest", "wait 1", "tap NextForest", "wait 8", "tap Chest", "until Collect",
       "wait 1", "tap Collect", "until Grow"});
  EXPECT_THAT(game->Text("ForestName"), testing::HasSubstr("2. Southwestern Desert"));
}
