#include "tests/support/PlayedTest.h"

using PlayedQuizTest = PlayedTest;

TEST_F(PlayedQuizTest, AQuizGoesOnAfterAKillWithItsStreakAndTheUsedLife) {
  Start("--game Quizline");
  Run({"tap QZR_Button_Green", "answer right"});
  Do({"answer wrong", "until QZRExtraLifePopup", "answer wait"});
  EXPECT_EQ(game->Number("Streak"), 1);

  Start("--game Quizline");
  Run({"tap QZR_Button_Green", "answer wait"});
  EXPECT_EQ(game->Text("Progress"), "2 / 4");
  EXPECT_EQ(game->Number("Streak"), 1);

  Do({"answer wrong", "until BuyLife"});
  Start("--game Quizline");  // a wrong answer stays one
  Run({"tap QZR_Button_Green", "tap BuyLife"});
  Do({"until QZRQuestionComplete"});
  EXPECT_EQ(game->Number("GemBalance"), 450);
  Do({"solve", "until QZRLevelComplete"});
}
