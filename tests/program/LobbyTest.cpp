// The lobby of the real game, on a new device.

#include "engine/data/Text.h"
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

TEST(LobbyTest, AnImportThatCannotBeRightChangesNothingAndCanBeTriedAgain) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--server " + server.Url());
  const auto tap = [&](const std::string& name) {
    ASSERT_TRUE(game.Does("until " + name) && game.Does("wait 1") && game.Does("tap " + name) &&
                game.Does("idle"))
        << name;
  };
  const auto player = [&] { return game.Do("player"); };
  for (const char* name : {"Menu", "Restore", "Email", "AddressField"}) tap(name);
  ASSERT_TRUE(game.Does("type marta@example.com"));
  for (const char* name : {"SubmitAddress", "CodeField"}) tap(name);
  const Json mails = Json::Parse(server.Ask("GET", "/local/mails").body).value();
  ASSERT_TRUE(game.Does("type " + mails[0]["code"].Text()));
  tap("SubmitCode");

  const std::string before = player();
  const char* const wrong =
      R"({"success":true,"status":"imported","user":{"level":2147483647,"credits":1}})";
  server.Next(Json().Set("path", "/api/imports").Set("body", wrong).Write());
  tap("Take");
  EXPECT_EQ(player(), before);

  tap("Take");
  EXPECT_TRUE(game.Does("until Logged"));
  EXPECT_TRUE(Contains(player(), R"("level":120)")) << player();
}

TEST(LobbyTest, PlayTellsALevelThatCameFromTheServer) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--server " + server.Url());
  ASSERT_TRUE(game.Does("until Play") && game.Does("idle"));
  ASSERT_TRUE(game.Does(R"(player {"level":7})") && game.Does("wait 1"));
  EXPECT_EQ(game.Text("Play"), "PLAY LEVEL 7");
}
