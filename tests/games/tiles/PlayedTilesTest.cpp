/*
 * Plays level 1 through, goes on into level 2 and spells WORD there by taps, then starts the game
 * a second time and checks that level 2 shows the same answers and can still be solved.
 */
#include "tests/support/PlayedTest.h"

using PlayedTilesTest = PlayedTest;

TEST_F(PlayedTilesTest, AKillKeepsTheLevelAndItsAnswers) {
  WithoutDailyWindows(server());
  Start("--game Tilewhirl");
  Do({"until Play", "idle", "wait 1", "tap Play", "until Hand", "wait 1", "solve", "until Continue",
      "wait 1", "tap Continue", "until Message", "wait 1", "trace word taps", "wait 2"});
  const std::string answers = game->Text("Answers");
  EXPECT_NE(answers.find('W'), answers.npos);

  Start("--game Tilewhirl");
  Do({"until Play", "idle", "wait 1", "tap Play", "until Message", "wait 1"});
  EXPECT_EQ(game->Text("TopBar/Level"), "LEVEL 2");
  EXPECT_EQ(game->Text("Answers"), answers);
  Do({"solve", "until ZVTLevelClearPopup"});
}
