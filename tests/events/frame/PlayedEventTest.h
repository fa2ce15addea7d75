#pragma once
// For tests that play one event in the real program, from a fresh start and with its sample data.

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <functional>
#include <optional>

class PlayedEventTest : public testing::Test {
 protected:
  PlayedEventTest() { WithoutDailyWindows(server); }

  void Meet(std::string_view type, int level) {
    Start();
    Run({"event none", Format(R"(player {"level": {0}, "credits": 2000})", level),
         Concat("event ", type), "wait 3"});
  }
  // After a kill, if it runs.
  void Start() {
    if (game) {
      EXPECT_EQ(Trim(game->Do("errors")), "ok");
      game->Do("kill");
    }
    game.emplace(data.path(), "--seed 1 --server " + server.Url());
    Run({"until Play"});
    game->Do("events");  // waits for the feed
  }
  // Each as soon as other windows let it.
  void Run(std::initializer_list<std::string> commands) {
    for (const std::string& command : commands) ASSERT_TRUE(GetPast(does, command)) << command;
  }
  // Taps and solves until that is in sight.
  void PlayUntil(std::string_view name) {
    for (int step = 0; step < 200 && game->Text(name).empty(); ++step) {
      if (!GetOn(does) && !does("tap Play")) game->Do("solve 1");
      game->Do("wait 1");
    }
    ASSERT_NE(game->Text(name), "") << name;
  }
  int Coins() {
    return Json::Parse(Split(game->Do("player"), "\n").front()).value()["credits"].Int();
  }

  const TestFolder data;
  const LocalServer server;
  std::optional<PlayedGame> game;
  const std::function<bool(const std::string&)> does = [this](const std::string& command) {
    return game->Does(command);
  };
};
