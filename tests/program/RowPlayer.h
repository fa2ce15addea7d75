#pragma once
// The player whom a feature's rows move about, with all that a test of events can do.

#include "app/behavior/MetaGameBehavior.h"
#include "tests/events/frame/EventsTest.h"

class RowPlayer : public EventsTest {
 public:
  using EventsTest::Coins;
  using EventsTest::Do;
  using EventsTest::Does;
  using EventsTest::Enter;
  using EventsTest::EnterLevel;
  using EventsTest::folder_;
  using EventsTest::GetTo;
  using EventsTest::GoTo;
  using EventsTest::PassOtherWindows;
  using EventsTest::Sees;
  using EventsTest::TakeWon;
  using EventsTest::Tap;
  using EventsTest::Until;
  using EventsTest::Wait;

  void Open(std::string_view window) {
    MetaGame().ShowWindow(window);
    Wait(1);
  }
};
