// The lobby of the real game, on a new device.

#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

using LobbyTest = PlayedTest;

TEST_F(LobbyTest, ProgressCanBeRestoredBeforeTheTutorial) {
  Start();
  Do({"until Menu", "wait 1", "tap Menu", "until Restore", "wait 1", "tap Restore",
      "until WGRestoreProgressionPopup", "wait 1", "tap Close", "until Home"});
  EXPECT_EQ(game->Text("Home"), "QUIT");
}

TEST_F(LobbyTest, AnImportThatCannotBeRightChangesNothingAndCanBeTriedAgain) {
  // Each tap waits for its target and for a second more, then lets the game come to rest, so the
  // names can simply be listed in the order of the dialogue.
  const auto tap = [&](const std::string& name) {
    Do({"until " + name, "wait 1", "tap " + name, "idle"});
  };
  const auto player = [&] { return game->Do("player"); };
  Start();
  for (const char* name : {"Menu", "Restore", "Email", "AddressField"}) tap(name);
  Do({"type marta@example.com"});
  for (const char* name : {"SubmitAddress", "CodeField"}) tap(name);
  // The code is new to the test, so it is read from the mail that the local server holds.
  const Json mails = Json::Parse(server().Ask("GET", "/local/mails").body).value();
  Do({"type " + mails[0]["code"].Text()});
  tap("SubmitCode");

  const std::string before = player();
  // Claims success, but carries the highest level that a signed 32-bit number can hold. The whole
  // player text is compared afterwards, so credits must not change either.
  const char* const wrong =
      R"({"success":true,"status":"imported","user":{"level":2147483647,"credits":1}})";
  server().Next(Json().Set("path", "/api/imports").Set("body", wrong).Write());
  tap("There/Choose");
  EXPECT_EQ(player(), before);

  tap("There/Choose");
  Do({"until Lobby/Safe/Play"});  // the game starts anew
  EXPECT_TRUE(Contains(player(), R"("level":120)")) << player();
}

TEST_F(LobbyTest, PlayTellsALevelThatCameFromTheServer) {
  Start();
  // The level arrives while the lobby is already open, so the button has to follow without the
  // scene being entered again.
  Do({"until Play", "idle", R"(player {"level":7})", "wait 1"});
  EXPECT_EQ(game->Text("Play"), "PLAY LEVEL 7");
}

TEST_F(LobbyTest, AScriptGetsPastAllWindowsOfAStart) {
  Start();
  // A day away brings the bonus window up over the lobby; "on Play" has to get past it before the
  // tap.
  Do({"until Play", R"(player {"level": 60})", "leave +1d", "until WGDailyBonusPopup", "on Play",
      "tap Play"});
}
