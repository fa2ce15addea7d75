#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(PlayedChestsTest, TheFirstChestIsExplainedWonAndAfterAKillOpened) {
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
    does(game, {R"(player {"level": 6})", "until Play"});
    game.Do(R"(forest {"forest": 4})");
    does(game, {"idle", "tap Play", "tap LetsGo", "tap Tip/GotIt", "wait 1"});
    const Json chest = Json::Parse(Split(game.Do("chests"), "\n").front()).value();
    does(game, {"swipe " + chest["word"].Text(), "wait 0.2"});
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  does(game, {"until Play", "idle", "tap Play", "wait 3", "solve", "until TapToOpen", "wait 1"});
  EXPECT_EQ(game.Text("TapToOpen"), "Tap to Open (3)");
  does(game,
       {"tap Place/Chest", "wait 2", "tap Place/Chest", "wait 2", "tap Place/Chest", "wait 2"});
  EXPECT_NE(game.Text("Bubble").find("You found an Axe!"), std::string::npos);
  EXPECT_EQ(game.Do("errors").find("error"), std::string::npos);
}
