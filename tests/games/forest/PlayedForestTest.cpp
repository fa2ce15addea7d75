#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(PlayedForestTest, ANewcomerGrowsTheFirstForestAndOpensTheChestOfTheSecond) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Groveline --server " + server.Url();
  const auto does = [](PlayedGame& game, std::initializer_list<std::string> commands) {
    for (const std::string& command : commands)
      ASSERT_TRUE(GetPast([&](const std::string& next) { return game.Does(next); }, command))
          << command;
  };
  {
    PlayedGame game(data.path(), options);
    does(game, {"until Play", "idle", "tap Play"});
    for (int level = 1; level <= 4; ++level)
      does(game, {"wait 3", "solve", "until Continue", "wait 2", "tap Continue"});
    does(game, {"tap ToForest", "until FirstTip", "wait 1"});
    for (int tree = 0; tree < 4; ++tree) does(game, {"tap Grow", "wait 3"});
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  does(game, {"until Play", "idle", "wait 1", "tap Dock/Forest", "until Grow", "wait 1"});
  EXPECT_EQ(game.Text("Growth/Text"), "GROWTH 4/10");
  for (int tree = 4; tree < 10; ++tree) does(game, {"tap Grow", "wait 3"});
  does(game, {"until NextForest", "wait 1", "tap NextForest", "wait 8", "tap Chest",
              "until Collect", "wait 1", "tap Collect", "until Grow"});
  EXPECT_NE(game.Text("ForestName").find("2. Southwestern Desert"), std::string::npos);
  EXPECT_EQ(game.Do("errors").find("error"), std::string::npos);
}
