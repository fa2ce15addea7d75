#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

TEST(GoalsPlayedTest, ARewardComesOnceThoughTheGameIsKilledWhileTheCoinsFly) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--server " + server.Url();
  WithoutDailyWindows(server);
  const auto open = [](PlayedGame& game) {
    const auto does = [&](const std::string& tap) { return game.Does(tap); };
    if (!GetPast(does, "tap Play")) return false;
    // It may have to wait for windows that were there first.
    if (!GetPast(does, "tap GoalsButton")) return false;
    return game.Does("until Rows/UseAnyHint") && game.Does("wait 1");
  };
  int coins = 0;
  {
    PlayedGame game(data.path(), options);
    ASSERT_TRUE(game.Does("until Play") && game.Does("event none"));
    ASSERT_TRUE(game.Does(R"(player {"level": 25})") && open(game));
    coins = game.Number("TopBar/Coins");
    ASSERT_TRUE(game.Does("tap TwitterPost/Go") && game.Does("until Middle/Collect"));
    ASSERT_TRUE(game.Does("tap Middle/Collect") && game.Does("wait 0.1"));
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(open(game));
  EXPECT_FALSE(game.Does("tap Middle/Collect"));
  EXPECT_EQ(game.Number("TopBar/Coins"), coins + 25);
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}
