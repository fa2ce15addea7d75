// The real program, by taps alone.

#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(PlayedPanelTest, ATesterGivesHimselfCoinsWhichOutliveAKillAndAPlayerFindsNoPanel) {
  const TestFolder data;
  const LocalServer server;
  const std::string online = "--server " + server.Url();
  int coins = 0;
  {
    PlayedGame game(data.path(), online + " --test-device");
    for (const char* command :
         {"until Play", "idle", "tap DebugTab", "tap DebugTab", "tap PlayerCheats"})
      ASSERT_TRUE(game.Does(command)) << command;
    coins = game.Number("Credits") * 3 / 2;
    ASSERT_TRUE(game.Does("tap CreditsPlus50"));
    EXPECT_EQ(game.Number("Credits"), coins);
    ASSERT_TRUE(game.Does("tap Back"));
    EXPECT_TRUE(game.Does("until CopyErrors"));
    game.Kill();
  }
  PlayedGame game(data.path(), online);
  ASSERT_TRUE(game.Does("until Play") && game.Does("idle"));
  EXPECT_EQ(game.Number("Coins"), coins);
  game.Do("key F1");
  EXPECT_EQ(game.Do("tree").find("QaPanel"), std::string::npos);
}
