// A day in the real program: its gift, a look at the experts, and its question.

#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

TEST(PlayedQuizDayTest, TheGiftAndTheQuestionPayOnceAcrossAKill) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Quizline --server " + server.Url();
  int coins = 0;
  {
    PlayedGame game(data.path(), options);
    const auto does = [&game](const std::string& command) { return game.Does(command); };
    ASSERT_TRUE(game.Does("until Play"));
    ASSERT_TRUE(game.Does(R"(player {"level": 8})"));
    ASSERT_TRUE(GetPast(does, "tap QZRGiftRewardPopup/GiftBox"));
    ASSERT_TRUE(game.Does("until CoinsReward"));
    coins = 2500 + game.Number("CoinsReward/Amount");
    ASSERT_TRUE(GetPast(does, "tap Experts"));
    ASSERT_TRUE(game.Does("until Found"));
    EXPECT_TRUE(game.Text("Found").ends_with("/24"));

    ASSERT_TRUE(GetPast(does, "tap QuestionOfTheDay"));
    ASSERT_TRUE(game.Does("until PlayDaily") && game.Does("wait 1") && game.Does("tap PlayDaily"));
    ASSERT_TRUE(game.Does("until Timer"));
    ASSERT_TRUE(game.Does("answer right"));
    ASSERT_TRUE(game.Does("until Collect"));
    EXPECT_EQ(Trim(game.Do("errors")), "ok");
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(game.Does("until QuestionOfTheDay"));
  const std::string player = game.Do("player");
  EXPECT_EQ(JsonOf(player.substr(0, player.find('\n')))["credits"].Int(), coins + 40);
  game.Do("tap QuestionOfTheDay");
  game.Do("wait 1");
  EXPECT_NE(game.Text("PlayDaily"), "PLAY");
}
