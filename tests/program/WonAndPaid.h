#pragma once
// Something that is won or paid for, and what may come before the player has it. The table of
// places is in WonPlaces.cpp, what goes through it in WonAndPaidTest.cpp.

#include "app/behavior/MetaGameBehavior.h"
#include "tests/events/frame/EventsTest.h"

#include <optional>
#include <set>

class WonAndPaidTest : public EventsTest {
 public:
  using EventsTest::Coins;
  using EventsTest::Do;
  using EventsTest::Does;
  using EventsTest::Enter;
  using EventsTest::EnterLevel;
  using EventsTest::folder_;
  using EventsTest::GoTo;
  using EventsTest::PassOtherWindows;
  using EventsTest::Sees;
  using EventsTest::Tap;
  using EventsTest::Until;
  using EventsTest::Wait;

  // The player begins in the lobby, with a thousand coins.
  struct Place {
    std::string folder;  // that has the button or takes the payment
    GameId game;
    int level;
    void (*win)(WonAndPaidTest& player);  // or pays
    // Takes what is still to take, and tells what has come of it.
    std::string (*have)(WonAndPaidTest& player);
    std::string expected;
  };
  static const std::vector<Place> kPlaces;

  void Open(std::string_view window) {
    MetaGame().ShowWindow(window, false);
    Wait(1);
  }
  std::string Gain() { return ToText(Coins() - kCoins); }

  std::string noted;  // by a row, to compare

 protected:
  enum class Break { kNone, kKill, kBack, kHome, kLink, kTwoDays, kEnd, kOfflineStart };
  static constexpr int kBreaks = 8;
  static constexpr const char* kBreakNames[kBreaks] = {"nothing",
                                                       "a kill",
                                                       "Back",
                                                       "home",
                                                       "a link",
                                                       "two days",
                                                       "the event's end",
                                                       "a start without the server"};
  static constexpr int kCoins = 1000;

  void Interrupt(Break how);
  std::string Play(const Place& place, Break how);
};
