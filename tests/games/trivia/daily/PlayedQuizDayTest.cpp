// A day in the real program: its gift, a look at the experts, and its question.

#include "tests/support/PlayedTest.h"

using PlayedQuizDayTest = PlayedTest;

TEST_F(PlayedQuizDayTest, TheGiftAndTheQuestionPayOnceAcrossAKill) {
  Start("--game Quizline");
  Do({"until Play", R"(player {"level": 8})"});
  Run({"tap Boxes/Box2"});
  Do({"until CoinsReward/Amount"});
  const int coins = 2500 + game->Number("CoinsReward/Amount");
  Run({"tap Experts"});
  Do({"until Found"});
  EXPECT_TRUE(game->Text("Found").ends_with("/24"));

  Run({"tap QuestionOfTheDay"});
  Do({"until PlayDaily", "wait 1", "tap PlayDaily", "until Timer", "answer right",
      "until Collect"});
  Start("--game Quizline");
  Do({"until First", "wait 1", "tap First", "until QuestionOfTheDay"});
  EXPECT_EQ(Coins(), coins + 40);
  Does("tap QuestionOfTheDay");
  Do({"wait 1"});
  EXPECT_NE(game->Text("PlayDaily"), "PLAY");
}
