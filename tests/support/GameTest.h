#pragma once
// The one fixture above the engine: a fresh game in the test's own process, with the real content,
// an empty save, and whatever modules the test program links. See tests/README.md.
//
//   using WildWeekendTest = GameTest;
//   TEST_F(WildWeekendTest, OpensFromTheLobby) {
//     App::Player()->SetLevel(25);
//     StartServer();
//     Start();
//     Do("event WildWordWeekend");
//     Tap("Events/Event");
//     Wait(1);
//     EXPECT_EQ(Text("Goal/Bar/Label"), "0/12");
//   }
//
// Until Start no scene is loaded, but player, economy and behaviours answer, and templates can be
// made below `root_`. Fingers by place (Press, MoveTo, Lift, Swipe) come from TouchTest.

#include "app/App.h"
#include "app/SceneType.h"
#include "engine/data/Log.h"
#include "tests/engine/ui/TouchTest.h"
#include "tests/support/LocalServer.h"
#include "tests/support/TestFolder.h"

#include <functional>
#include <gmock/gmock.h>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

inline Json JsonOf(std::string_view text) {
  return Json::Parse(text).value();
}

class GameTest : public TouchTest {
 protected:
  explicit GameTest(GameId game = GameId::Lexomire);
  ~GameTest() override;

  // ---- before the start ----
  // Who is new on the device. On his first day nothing asks him for anything, and on the next two
  // nothing is for sale. A test of the first day begins it after Start.
  int daysHere = 3;
  void Choose(GameId game);  // a new device with that game on it
  void StartOver() { Choose(App::Game()); }
  LocalServer& StartServer(LocalServer::Settings settings = LocalServer::kShipped);
  LocalServer& server() { return *server_; }
  // A file of the content, such as "ui/Card.xml", in place of the real one.
  void WriteResource(std::string_view file, std::string_view text) const;
  void HideContent();  // leaves only such files, for the rest of the test

  // ---- the life of the game ----
  void Start();                 // as the program does, until its first scene stands
  void Enter(SceneType scene);  // loads it, anew if it is there; starts the game first if need be
  // The game is killed after this frame. What it has saved is all that the next run knows.
  void Kill();
  void Restart();  // Kill and Start

  // ---- time; the device's clock goes with the frames ----
  static void Wait(double seconds);
  // Frames until it holds; false after 30 seconds of the game, and enough for a busy server.
  bool Until(const std::function<bool()>& condition);
  // Until it is in sight, and so much longer, as it may still move.
  void Await(std::string_view name, double seconds = 0.5);

  // ---- the player ----
  static ::Player& player() { return *App::Player(); }
  static int Coins();
  // What he has won and not taken, as the notice in the lobby gives it, also where there is none.
  void TakeWon();

  // ---- as a script plays: by name, end of path or "TEXT", and only what is in sight ----
  // A command of the driver, which must succeed; what it answers, without the "ok".
  std::string Do(std::string_view command);
  bool Does(std::string_view command);  // for one that may fail
  // Taps on until the command can be given, as GetPast in GetOn.h does.
  // An "until" only looks.
  bool GetTo(const std::string& command);
  std::vector<Json> Lines(std::string_view command);
  using TouchTest::Tap;
  void Tap(std::string_view name);  // waits until a finger can reach it
  static bool Sees(std::string_view name);
  static std::string Text(std::string_view name);  // all that can be read on and below it
  // Frames are not drawn, but for these, or once the test asks for it.
  static void DrawFrames();
  static Picture Shot();
  using TouchTest::PixelAt;
  static Rgba PixelAt(Vec2 place) { return PixelAt(Shot(), place); }

  // Whether a line of the log holds that. An error that no test asked for in this way fails it.
  bool Logged(std::string_view part);

  const LogCapture log_;
  const TestFolder folder_;  // the game keeps its data in "data"

 private:
  void Open(GameId game);
  void Close();

  struct DrivenWorld;
  std::unique_ptr<DrivenWorld> host_;
  std::unique_ptr<LocalServer> server_;
  std::vector<std::string> askedFor_;
  bool contentHidden_ = false;
};
