// The real program, with all that is shipped, from a new player's first tap.

#include "tests/support/PlayedTest.h"

class PlayedQuizRoadTest : public PlayedTest {
 protected:
  int Own(const char* what) { return Lines("player").at(0)[what].Int(); }
  // One tap of a newcomer who knows every answer.
  void PlayOn() {
    for (const char* way :
         {"tap Play", "tap Won/Table/ChestGroup/Chest", "tap Card 2", "tap NextQuiz"})
      if (Does(way)) Do({"wait 0.5"});
    Does("tap Won/NoThanks") || Does("answer right") || Does("on");
    Do({"wait 1"});
  }
};

TEST_F(PlayedQuizRoadTest, ANewcomerWinsTenQuizzesAndAKillCostsNoChest) {
  Start("--game Quizline");
  Do({"until Play", "tap Play", "until Category1", "solve", "until TapToOpen"});
  Start("--game Quizline");
  Do({"until \"YOUR CHEST\"", "wait 1", "tap \"COLLECT\"", "gone \"YOUR CHEST\""});
  EXPECT_EQ(Coins(), 2600);
  for (int step = 0; step < 400 && Own("level") < 11; ++step) PlayOn();
  EXPECT_EQ(Own("level"), 11) << game->Do("tree");
  EXPECT_GT(Own("stars"), 1000);
}
