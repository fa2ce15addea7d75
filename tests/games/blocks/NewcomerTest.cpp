// The real program, from a fresh start with the shipped knobs, by taps and drags alone.

#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

using PlayedBlocksTest = PlayedTest;

// Starting the program a second time without leaving it first is the kill. The goals noted before
// must come back unchanged, and winning level 2 then brings the chapter from 10% to 20%.
TEST_F(PlayedBlocksTest, ANewcomerLearnsTheRulesWinsALevelAndIsKilledInTheNext) {
  Start("--game Timberlyn");
  Do({"until \"CHALLENGE\""});
  Run({"tap Play", "until \"CLOSE\"", "tap Forward", "until \"Clear 3 horizontal lines\"", "solve",
       "until \"10%\"", "tap Start", "until \"Clear 3 vertical lines\"", "solve 3", "wait 2"});
  const std::string goals = game->Text("Goals");

  Start("--game Timberlyn");
  Do({"until \"Level 2\""});
  Run({"tap Play", "until Start", "tap Start", "wait 1"});
  EXPECT_EQ(game->Text("Goals"), goals);
  EXPECT_EQ(Lines("player").at(0)["lives"].Int(), 5) << "a kill costs no life";
  Do({"solve", "until \"20%\""});
}

TEST_F(PlayedBlocksTest, TheBackKeyDoesNotEndTheGameUnderALevelThatIsComing) {
  StartOffline("--game Timberlyn");
  // Back is pressed right after Play, while the level is still on its way, and the last wait needs
  // a program that still runs.
  Do({"until Play", "wait 2", "tap Play", "key Back", "wait 2"});
}
