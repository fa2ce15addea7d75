#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

static int Coins(PlayedGame& game) {
  const std::string answer = game.Do("player");
  return Json::Parse(answer.substr(0, answer.find('\n'))).value()["credits"].Int();
}

TEST(LevelChallengePlayedTest, IsWonByLevelsAndPaysOnceThoughKilledWhileTheCoinsFly) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--server " + server.Url();
  WithoutDailyWindows(server);
  int coins = 0;
  {
    PlayedGame game(data.path(), options);
    const auto won = [&] { return !game.Text("WGLevelChallengeCompletePopup").empty(); };
    const auto does = [&](const std::string& tap) { return !won() && game.Does(tap); };
    ASSERT_TRUE(game.Does("until Play") && game.Does("event none"));
    ASSERT_TRUE(game.Does(R"(player {"level": 25})"));
    ASSERT_TRUE(game.Does(R"(event LevelChallenge {"economy": {"buckets": )"
                          R"({"A": {"levels_required": 2}, "B": {"levels_required": 2}}}})"));
    ASSERT_TRUE(GetPast(does, "tap Play"));
    for (int seconds = 0; seconds < 120 && !won(); ++seconds) {
      if (!does("solve")) GetOn(does);
      game.Do("wait 1");
    }
    ASSERT_TRUE(won());
    coins = Coins(game);
    ASSERT_TRUE(game.Does("wait 1") && game.Does("tap Body/Collect") && game.Does("wait 0.2"));
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  const auto does = [&](const std::string& tap) { return game.Does(tap); };
  ASSERT_TRUE(GetPast(does, "tap Play") && GetPast(does, "solve 1"));
  EXPECT_EQ(Coins(game), coins + 225);
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}
