/*
 * Plays one run of the game at a time over a data folder that outlasts the runs, so that a test
 * can end or kill the game and start again on what it saved. A start first ends the run before it,
 * and commands then go to `game`, whose text answers are checked here. Commands therefore need a
 * start before them.
 */
#include "tests/support/PlayedTest.h"

#include "engine/data/Text.h"

void PlayedTest::Start(const std::string& options) {
  StartOffline(Concat("--server ", server().Url(), " ", options));
}

void PlayedTest::StartOffline(const std::string& options) {
  EndRun();
  game.emplace(data.path(), options, picturesMatter);
}

// The log can only be asked while the process lives, so this comes before the reset. EXPECT lets
// the reset follow even after a bad answer.
void PlayedTest::EndRun() {
  if (game) {
    EXPECT_EQ(game->Do("errors"), "ok\n");
  }
  game.reset();
}

// Errors are asked for first, since nothing answers after the kill. The reset then keeps EndRun
// from asking the dead process.
void PlayedTest::DoAndKill(const std::string& command, int afterMilliseconds) {
  EXPECT_EQ(game->Do("errors"), "ok\n");
  game->DoAndKill(command, afterMilliseconds);
  game.reset();
}

void PlayedTest::Do(std::initializer_list<std::string> commands, Line line) {
  for (const std::string& command : commands) {
    // A failed ASSERT leaves only the helper it stands in, so a later call in the same test has to
    // stop by itself.
    if (HasFatalFailure()) return;
    const testing::ScopedTrace trace(line.file_name(), line.line(), command);
    const std::string answer = game->Do(command);
    // The newline in front makes "ok" count only at the start of a line, the first line included.
    ASSERT_THAT("\n" + answer, testing::HasSubstr("\nok")) << Screen();
  }
}

void PlayedTest::Run(std::initializer_list<std::string> commands, Line line) {
  for (const std::string& command : commands) {
    if (HasFatalFailure()) return;
    const testing::ScopedTrace trace(line.file_name(), line.line(), command);
    if (!game->GetPast(command)) FAIL() << Screen();
  }
}

void PlayedTest::PlayUntil(const std::string& name, const std::string& move, Line line) {
  const testing::ScopedTrace trace(line.file_name(), line.line(), name);
  for (int step = 0; !Sees(name); ++step) {
    ASSERT_LT(step, 200) << Screen();
    // The move is made only when neither tap worked, so when no level is being offered.
    if (!Does("on") && !Does("tap Play")) Does(move);
    Does("wait 2");
  }
}

bool PlayedTest::Sees(const std::string& name) {
  // With a slash before each path, a name matches whole parts only: "Play" finds "Play" and
  // "Menu/Play", but not "Replay".
  const std::string tree = Replace(game->Do("tree"), R"("path":")", R"("path":"/)");
  return Contains(
      tree, name.starts_with('"') ? Concat(R"("text":)", name) : Concat("/", name, R"(","at":)"));
}

std::vector<Json> PlayedTest::Lines(const std::string& command) {
  std::vector<Json> lines;
  for (const std::string& line : Split(game->Do(command), "\n"))
    if (line.starts_with('{')) lines.push_back(Json::Parse(line).value());
  return lines;
}

std::string PlayedTest::Screen() {
  std::string screen = "In sight:";
  for (const Json& thing : Lines("tree"))
    if (thing["touch"].Bool() || thing.Has("text"))
      screen += Concat("\n  ", thing["path"].Text(), " ", thing["text"].Text());
  return screen;
}

const LocalServer& PlayedTest::server() {
  if (!server_) server_.emplace();
  return *server_;
}
