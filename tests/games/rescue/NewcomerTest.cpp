// The real program, from a fresh start with the shipped knobs, by taps alone.

#include "tests/support/PlayedTest.h"

using PlayedRescueTest = PlayedTest;

TEST_F(PlayedRescueTest, ANewcomerRescuesAPetGivesALevelUpAndIsKilled) {
  WithoutDailyWindows(server());
  Start("--game Pawlexa");
  Do({"until Play", "tap Play", "until Hand", "solve", "until \"LEVEL COMPLETE!\"", "wait 2",
      "tap Continue", "until Start", "wait 0.5", "tap Start", "wait 0.5", "tap PowerUps/Retry",
      "until \"RETRY?\"", "wait 0.5", "tap Foot/Retry", "until Start"});
  Start("--game Pawlexa");
  Do({"until \"Level 2\""});
  EXPECT_EQ(game->Number("Lives/Heart"), 4);
  Run({"tap Shelter"});
  Do({"until \"PET SHELTER 1\""});
}
