#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

TEST(AlphabetPlayedTest, ATileIsFoundBoxedAndPlacedAcrossAKill) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--server " + server.Url();
  const auto past = [](PlayedGame& game, const std::string& command) {
    return GetPast([&](const std::string& tap) { return game.Does(tap); }, command);
  };
  {
    PlayedGame game(data.path(), options + " --seed 1");
    ASSERT_TRUE(game.Does("until Play") && game.Does(R"(player {"level": 100})"));
    ASSERT_TRUE(past(game, "tap Play") && game.Does("until AlphabetTile"));
    const std::string word = game.Do("tile");
    for (int tries = 0; tries < 60 && game.Does("tile"); ++tries) {
      game.Do("wait 1");
      if (!GetOn([&](const std::string& tap) { return game.Does(tap); }))
        game.Do("swipe " + Trim(word.substr(3)));
    }
    ASSERT_TRUE(past(game, "tap Panel/OpenBox"));
    ASSERT_TRUE(past(game, "tap Skip") && game.Does("leave"));
    game.DoAndKill("wait 10", 5);
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(past(game, "tap Play") && past(game, "tap Skip"));
  ASSERT_TRUE(game.Does("until Buttons/Continue") && game.Does("tap Buttons/Continue"));
  ASSERT_TRUE(game.Does("until Box/Bar") && game.Does("wait 1"));
  EXPECT_EQ(game.Text("Box/Bar"), "0/5");
  EXPECT_TRUE(game.Does("until Letter/Tile/Face"));
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}
