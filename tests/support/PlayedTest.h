#pragma once
// For tests that play the real program from outside: one player, with a data folder and a server of
// his own, in as many starts as it takes. See tests/README.md.

#include "engine/data/Json.h"
#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <gmock/gmock.h>
#include <optional>
#include <source_location>

class PlayedTest : public testing::Test {
 protected:
  using Line = std::source_location;  // of the test, for the message of a failure

  // An error in the log fails the test, unless the test has given the command `errors` since.
  ~PlayedTest() override { EndRun(); }

  // Goes on with what was saved. A game that still runs is killed first.
  void Start(const std::string& options = "");
  void StartOffline(const std::string& options = "");
  // The game is killed while it is at it.
  void DoAndKill(const std::string& command, int afterMilliseconds);

  // Each must succeed, at once ...
  void Do(std::initializer_list<std::string> commands, Line line = Line::current());
  // ... or as soon as the windows that come by themselves have been tapped away.
  void Run(std::initializer_list<std::string> commands, Line line = Line::current());
  bool Does(const std::string& command) { return game->Does(command); }
  // Taps on, and plays levels by that move, until it is in sight.
  void PlayUntil(const std::string& name, const std::string& move = "solve",
                 Line line = Line::current());

  bool Sees(const std::string& name);                   // end of path or "TEXT"
  std::vector<Json> Lines(const std::string& command);  // of its answer, those in JSON
  int Coins() { return game->Coins(); }

  const LocalServer& server();  // there from the first call on
  void ServerGoesOnWith(const std::string& folder) {
    server_.emplace(LocalServer::kShipped, folder);
  }

  const TestFolder data;
  std::optional<PlayedGame> game;
  bool picturesMatter = false;  // said before the start

 private:
  void EndRun();
  std::string Screen();

  std::optional<LocalServer> server_;
};
