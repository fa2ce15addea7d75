#pragma once
// The real program with a server of its own, for tests that buy by taps.

#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>
#include <optional>

class PlayedShopper : public testing::Test {
 protected:
  // Kills the game that runs.
  void Launch(const std::string& options = "") {
    WithoutDailyWindows(server_);
    game_.emplace(data_.path(), "--server " + server_.Url() + " " + options);
    Play({"until Play", "idle"});
  }
  void Play(std::initializer_list<const char*> commands) {
    for (const char* const command : commands) {
      const std::string answer = game_->Do(command);
      ASSERT_TRUE(answer.starts_with("ok")) << command << ": " << answer;
    }
  }
  // Taps it, after leaving the windows that other features put in the way.
  void Reach(const std::string& button) {
    for (int windows = 0; windows < 10; ++windows) {
      Play({"wait 2"});
      if (game_->Does("tap " + button)) return;
      if (!game_->Does("tap Close")) Play({"key Back"});
    }
    FAIL() << "No way to " << button;
  }
  int Balance(std::string_view name) {
    const std::string answer = game_->Do("player");
    return Json::Parse(answer.substr(0, answer.find('\n'))).value_or(Json())[name].Int(-1);
  }

  const TestFolder data_;
  const LocalServer server_;
  std::optional<PlayedGame> game_;
};
