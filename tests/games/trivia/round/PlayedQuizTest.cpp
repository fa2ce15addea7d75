/*
 * Drives quizzes by scripted verbs and checks the game's own texts and numbers. Run and Do carry
 * out their steps in order, and a further Start takes up what the run before had stored. What a
 * test expects after it is therefore what the game had kept by then.
 */
#include "tests/support/PlayedTest.h"

using PlayedQuizTest = PlayedTest;

TEST_F(PlayedQuizTest, AQuizGoesOnAfterAKillWithItsStreakAndTheUsedLife) {
  Start("--game Quizline");
  Run({"tap QZR_Button_Green", "answer right"});
  Do({"answer wrong", "until QZRExtraLifePopup", "answer wait"});
  EXPECT_EQ(game->Number("Streak"), 1);

  Start("--game Quizline");
  Run({"tap QZR_Button_Green", "answer wait"});
  // One right answer came before the life was used, so the quiz is back at its second question
  // with a streak of 1.
  EXPECT_EQ(game->Text("Progress"), "2 / 4");
  EXPECT_EQ(game->Number("Streak"), 1);

  // The free life stays used after the kill: this wrong answer leads to BuyLife and no longer to
  // QZRExtraLifePopup.
  Do({"answer wrong", "until BuyLife"});
  Start("--game Quizline");  // a wrong answer stays one
  Run({"tap QZR_Button_Green", "tap BuyLife"});
  Do({"until QZRQuestionComplete"});
  // A life costs 50 gems, so 450 is what one purchase leaves of 500.
  EXPECT_EQ(game->Number("GemBalance"), 450);
  Do({"solve", "until QZRLevelComplete"});
}

TEST_F(PlayedQuizTest, TheBackKeyOpensTheMenuAndItsHomeKeepsTheQuiz) {
  Start("--game Quizline");
  Run({"tap QZR_Button_Green", "answer wait"});
  // The key that opened the menu also closes it and gives the open question back.
  Do({"key Back", "until WGFeatureMenu", "wait 1", "key Back", "gone WGFeatureMenu"});
  Do({"answer right", "until QZRQuestionComplete", "wait 1", "key Back", "until WGFeatureMenu"});
  Do({"wait 1", "tap Home", "until \"CONTINUE\""});
}

TEST_F(PlayedQuizTest, AQuizWaitsWhileOthersArePlayedInAnotherLanguage) {
  const auto speak = [this](const std::string& language) {
    Run({"tap Menu", "wait 1", "tap Settings", "wait 1", "tap Language", "wait 1",
         "tap Languages/" + language, "tap Confirm", "wait 3"});
  };
  Start("--game Quizline");
  Do({"until Play", "event none", R"(player {"level": 30, "credits": 1000})"});
  Run({"tap Play", "solve 2", "until QZRQuestionComplete"});
  const std::string stars = game->Text("StarPrize");
  const int coins = Coins();
  speak("es");
  Run({"tap Play", "solve 1", "until QZRQuestionComplete"});
  // The quiz in Spanish takes an entry fee although the English one is still waiting.
  EXPECT_LT(Coins(), coins) << "it has an entry of its own";
  const int left = Coins();
  // Raised while the English quiz waits, so that its card has to show 33 and not the 30 it began
  // with.
  Do({R"(player {"level": 33})"});
  speak("en");
  Run({"until QZRQuestionComplete"});
  EXPECT_EQ(game->Text("StarPrize"), stars) << "of two right answers";
  // Going back to the first quiz charges no second entry.
  EXPECT_EQ(Coins(), left);
  EXPECT_THAT(game->Text("Card/Header"), testing::HasSubstr("33"))
      << "it counts as the level that he has reached";
}
