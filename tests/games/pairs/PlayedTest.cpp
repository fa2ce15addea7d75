// The real program, from a fresh start with the shipped knobs, by taps alone.

#include "tests/support/PlayedTest.h"

using PlayedPairsTest = PlayedTest;

TEST_F(PlayedPairsTest, ANewcomerPlaysTwoLevelsAndIsKilledInTheSecond) {
  Start("--game Pairsnap");
  Do({"until Play"});
  Run({"tap Play"});
  Do({"until Step", "solve", "until \"LEVEL 1 COMPLETE!\"", "wait 1"});
  Does("tap AddChests");  // unless the board had no place for a chest
  Do({"until Collect"});
  const int won = game->Number("Collect");
  Do({"tap Collect", "until \"•LEVEL 2•\"", "solve 4", "wait 3"});
  const int stars = game->Number("Stars");
  EXPECT_GE(stars, 8);

  Start("--game Pairsnap");
  Do({"until \"RESUME\""});
  Run({"tap Play"});
  Do({"until Hand"});
  EXPECT_EQ(game->Number("Stars"), stars);
  Do({"solve", "until \"LEVEL 2 COMPLETE!\"", "wait 1"});
  Does("tap AddChests");
  Do({Concat("until \"", won, "/600\"")});
}
