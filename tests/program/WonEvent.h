#pragma once
// A type of event that may owe the player something, with a way to win it, and called again the next
// prize, if there are several:
//
//   static const WonEvent trail({"events/trail", GameId::Lexomire, "OnTheTrail",
//                                [](WGEventHandler& event) { event.OnLevelComplete(999); }});

#include "tests/events/frame/EventsTest.h"
#include "tests/program/Registered.h"

struct WonEventRow {
  // How its prize comes, while the event runs or once it has ended.
  enum class Comes {
    kUnderCollect,  // a button "COLLECT" waits for it, also after the end
    kByNotice,      // by the one in the lobby: there is no such button, or it may be a wheel
    kAnew           // another start asks the server for the result, or pays
  };

  std::string folder;
  GameId game;  // in which it is won: see EventEndsTest.cpp
  std::string type;
  void (*win)(WGEventHandler& event);
  Comes comes = Comes::kUnderCollect;
};

class WonEvent : public Registered<WonEventRow> {
 public:
  using Registered::Registered;
  using Comes = WonEventRow::Comes;

  static std::vector<WonEventRow> In(GameId game) {
    std::vector<WonEventRow> events = All();
    std::erase_if(events, [&](const WonEventRow& event) { return event.game != game; });
    return events;
  }
  // As if the feed had brought these data.
  static void Hear(WGEventHandler& event, std::string_view data) {
    event.myEvent->eventData = JsonOf(data);
    event.OnDataUpdated(event.myEvent);
  }
};

template <class Event>
Event& As(WGEventHandler& event) {
  return dynamic_cast<Event&>(event);
}
