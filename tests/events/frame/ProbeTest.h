/*
 * Runs probes through the event feed: a test posts an event to the local server or sets the feed's
 * next answer, fetches, and then looks at the probe and the notes. The notes are static, so the
 * constructor empties them before each test.
 */
#pragma once
// The types Red, Green, Blue, WordHunt and Leaderboard are probes.

#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/Probe.h"

class ProbeTest : public EventsTest {
 protected:
  using Notes = std::vector<std::string>;
  ProbeTest() { Probe::heard.clear(); }

  // Runs for so many days from now.
  Probe* Run(std::string_view type, int days = 3, std::string_view data = "{}") {
    Do(Concat("server POST /local/events ", Json()
                                                .Set("type", type)
                                                .Set("days", days)
                                                .Set("unlock_level", 0)
                                                .Set("data", JsonOf(data))
                                                .Write()));
    Fetch();
    Wait(0.2);
    return Of(type);
  }
  // The next answer of the feed lists these.
  void Answer(std::string_view descriptions) {
    NextAnswer(descriptions);
    Fetch();
  }
  // Only sets the answer; nothing changes until something fetches, which Answer does at once.
  void NextAnswer(std::string_view descriptions) {
    const std::string body = Concat(R"({"success": true, "game_events": [)", descriptions, "]}");
    server().Next(Json().Set("path", "/api/game_events").Set("body", body).Write());
  }
  static Probe* Of(std::string_view type) {
    // Null when the handler of that type is not a Probe.
    return dynamic_cast<Probe*>(WordGameEventsController::HandlerOf(type));
  }
  // Takes the notes and leaves the list empty, so each call gives only what came since the one
  // before.
  static Notes Heard() { return std::exchange(Probe::heard, {}); }
  static void Changed() {
    WordGameEventsController::OnEventHandlerProgress();
    Wait(0.5);
  }
};
