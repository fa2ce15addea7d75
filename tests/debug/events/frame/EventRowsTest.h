#pragma once
// A tester who has unlocked events, with a server that runs none but those that the test starts.

#include "app/player/Player.h"
#include "tests/debug/panel/DebugTest.h"

class EventRowsTest : public DebugTest {
 protected:
  using DebugTest::DebugTest;

  void BeginWithoutEvents() {
    StartServer().Ask("POST", Concat("/games/", NameOf(App::Game()), "/local/calendar"),
                      R"({"running": false})");
    App::Player()->SetLevel(60);
    App::Player()->SaveState();
    StartOnTestDevice();
    Do("events");  // waits for the feed
  }
};
