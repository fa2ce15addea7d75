#include "engine/data/Text.h"
#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(PlayedQuizTest, AKillEndsTheQuizButKeepsTheStreakAndTheUsedLife) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Quizline --server " + server.Url();
  {
    PlayedGame game(data.path(), options);
    const auto does = [&game](const std::string& command) { return game.Does(command); };
    ASSERT_TRUE(GetPast(does, "tap QZR_Button_Green"));
    ASSERT_TRUE(GetPast(does, "answer right"));
    ASSERT_TRUE(game.Does("answer wrong"));
    ASSERT_TRUE(game.Does("until QZRExtraLifePopup"));
    ASSERT_TRUE(game.Does("answer wait"));
    EXPECT_EQ(game.Number("Streak"), 1);
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  const auto does = [&game](const std::string& command) { return game.Does(command); };
  ASSERT_TRUE(GetPast(does, "tap QZR_Button_Green"));
  ASSERT_TRUE(GetPast(does, "answer wait"));
  EXPECT_EQ(game.Text("Progress"), "1 / 4");
  EXPECT_EQ(game.Number("Streak"), 1);

  ASSERT_TRUE(game.Does("answer wrong"));
  ASSERT_TRUE(GetPast(does, "tap BuyLife"));
  ASSERT_TRUE(game.Does("until QZRQuestionComplete"));
  EXPECT_EQ(game.Number("GemBalance"), 450);
  ASSERT_TRUE(game.Does("solve"));
  EXPECT_TRUE(game.Does("until QZRLevelComplete"));
  EXPECT_EQ(Trim(game.Do("errors")), "ok");
}
