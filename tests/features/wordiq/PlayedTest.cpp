#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

TEST(WordIQPlayedTest, TheFirstLevelRaisesTheScoreThoughTheGameIsKilledInIt) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--server " + server.Url();
  {
    PlayedGame game(data.path(), options);
    ASSERT_TRUE(game.Does("until Standing/WordIQ"));
    EXPECT_EQ(game.Number("WordIQ/Score"), 10000);
    ASSERT_TRUE(game.Does("tap Play"));
    ASSERT_TRUE(GetPast([&](const std::string& tap) { return game.Does(tap); }, "solve 1"));
    game.Do("wait 0.5");
    game.Do("kill");
  }
  int score = 0;
  {
    PlayedGame game(data.path(), options);
    const auto does = [&](const std::string& tap) { return game.Does(tap); };
    ASSERT_TRUE(GetPast(does, "tap Play") && GetPast(does, "solve"));
    ASSERT_TRUE(game.Does("until Panel/Score") && game.Does("wait 4"));
    score = game.Number("Panel/Score");
    EXPECT_GT(score, 10002);
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(
      GetPast([&](const std::string& tap) { return game.Does(tap); }, "tap Standing/WordIQ"));
  ASSERT_TRUE(game.Does("until Head/Score"));
  EXPECT_EQ(game.Number("Head/Score"), score);
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}
