// The lobby of the real game, on a new device.

#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(LobbyTest, ProgressCanBeRestoredBeforeTheTutorial) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--server " + server.Url());
  for (const std::string name : {"Menu", "Restore"})
    ASSERT_TRUE(game.Does("until " + name) && game.Does("wait 1") && game.Does("tap " + name))
        << name;
  EXPECT_TRUE(game.Does("until WGRestoreProgressionPopup") && game.Does("wait 1"));
  EXPECT_TRUE(game.Does("tap Close") && game.Does("until Home"));
  EXPECT_EQ(game.Text("Home"), "QUIT");
}

TEST(LobbyTest, PlayTellsALevelThatCameFromTheServer) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--server " + server.Url());
  ASSERT_TRUE(game.Does("until Play") && game.Does("idle"));
  ASSERT_TRUE(game.Does(R"(player {"level":7})") && game.Does("wait 1"));
  EXPECT_EQ(game.Text("Play"), "PLAY LEVEL 7");
}
