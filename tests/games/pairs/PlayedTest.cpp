// The real program, from a fresh start with the shipped knobs, by taps alone.

#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

namespace {

TEST(PlayedPairsTest, ANewcomerPlaysTwoLevelsAndIsKilledInTheSecond) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Pairsnap --server " + server.Url();
  int stars = 0, won = 0;
  {
    PlayedGame game(data.path(), options);
    const auto does = [&](const std::string& command) { return game.Does(command); };
    ASSERT_TRUE(game.Does("until Play"));
    ASSERT_TRUE(GetPast(does, "tap Play"));
    ASSERT_TRUE(game.Does("until Step"));
    ASSERT_TRUE(game.Does("solve"));
    ASSERT_TRUE(game.Does("until \"LEVEL 1 COMPLETE!\""));
    game.Does("wait 1");
    game.Does("tap AddChests");  // unless the board had no place for a chest
    ASSERT_TRUE(game.Does("until Collect"));
    won = game.Number("Collect");
    ASSERT_TRUE(game.Does("tap Collect"));
    ASSERT_TRUE(game.Does("until \"•LEVEL 2•\""));
    ASSERT_TRUE(game.Does("solve 4"));
    game.Does("wait 3");
    stars = game.Number("Stars");
    EXPECT_GE(stars, 8);
    EXPECT_EQ(game.Do("errors"), "ok\n");
  }
  PlayedGame game(data.path(), options);
  const auto does = [&](const std::string& command) { return game.Does(command); };
  ASSERT_TRUE(game.Does("until \"RESUME\""));
  ASSERT_TRUE(GetPast(does, "tap Play"));
  ASSERT_TRUE(game.Does("until Hand"));
  EXPECT_EQ(game.Number("Stars"), stars);
  ASSERT_TRUE(game.Does("solve"));
  ASSERT_TRUE(game.Does("until \"LEVEL 2 COMPLETE!\""));
  game.Does("wait 1");
  game.Does("tap AddChests");
  EXPECT_TRUE(game.Does(Concat("until \"", won, "/600\"")));
}

}  // namespace
