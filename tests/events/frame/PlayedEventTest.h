#pragma once
// For tests that play one event in the real program, from a fresh start and with its sample data.

#include "tests/support/PlayedTest.h"

class PlayedEventTest : public PlayedTest {
 protected:
  PlayedEventTest() { WithoutDailyWindows(server()); }

  // Up to the lobby, with the feed of events.
  void Start() {
    PlayedTest::Start();
    Run({"until Play"});
    Do({"events"});
  }
  // A new player, and no event but that one. Data of its own may follow its type.
  void Meet(const std::string& event, int level) {
    Start();
    Do({"event none", Concat(R"(player {"credits": 2000, "level": )", level, "}"),
        "event " + event});
  }
};
