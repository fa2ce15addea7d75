#pragma once
// Mini-games in the real program.

#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

// Their list, by some rows.
inline void ScrollMinigames(PlayedGame& game) {
  for (const char* command : {"press 540,500", "move 540,1100", "wait 0.5", "release", "wait 1"})
    game.Do(command);
}

// By taps: five levels to the first checkpoint, a kill, and out by the pause, with nothing left to
// collect, as the lobby has given the reward.
inline void PlayToACheckpoint(const std::string& id, const std::string& firstPiece = "Key0",
                              const std::vector<std::string>& wayHome = {"Pause", "Resume", "Pause",
                                                                         "Quit", "Home"},
                              const std::string& level = "TopBar/Level") {
  const TestFolder data;
  const LocalServer server;
  WithoutDailyWindows(server);
  const auto enter = [&](PlayedGame& game) {
    ASSERT_TRUE(game.Does("idle"));
    ASSERT_TRUE(game.GetPast("tap Minigames"));
    ASSERT_TRUE(game.Does("until MinigamesPopup"));
    game.Do("wait 1");
    for (int page = 0; page < 8 && !game.Does("tap Games/" + id); ++page) ScrollMinigames(game);
    ASSERT_TRUE(game.Does("idle"));
    ASSERT_TRUE(game.Does("until " + firstPiece));
    game.Do("wait 1");
  };
  {
    PlayedGame game(data.path(), "--server " + server.Url());
    for (const char* command : {R"(server POST /local/calendar {"running": false})", "until Play",
                                "idle", R"(player {"level": 45})", "wait 1"})
      ASSERT_TRUE(game.Does(command)) << command;
    ASSERT_NO_FATAL_FAILURE(enter(game));
    for (int level = 0; level < 5; ++level) ASSERT_TRUE(game.Does("solve")) << level;
    ASSERT_TRUE(game.Does("until MinigamesCheckpoint_Window"));
  }
  PlayedGame game(data.path(), "--server " + server.Url());
  ASSERT_TRUE(game.Does("until Play"));
  ASSERT_NO_FATAL_FAILURE(enter(game));
  EXPECT_TRUE(game.Text(level).ends_with(" 6")) << game.Text(level);
  for (const std::string& button : wayHome) {
    ASSERT_TRUE(game.Does("until " + button)) << button;
    game.Do("wait 1");
    ASSERT_TRUE(game.Does("tap " + button)) << button;
  }
  EXPECT_TRUE(game.GetPast("until MinigamesPopup"));  // a request may come first
  EXPECT_EQ(game.Do("errors").find("error"), std::string::npos);
}
