#pragma once
// A game on a test device, for the tests of debug pages.

#include "engine/play/Options.h"
#include "tests/support/GameTest.h"

class DebugTest : public GameTest {
 protected:
  using GameTest::GameTest;

  // In place of Start, also after Kill.
  void StartOnTestDevice() {
    Options::current().testDevice = true;
    Start();
  }

  // ---- rows of the open page, by member ----
  void Open(std::string_view page) { Do(Concat("debug open ", page)); }
  void Use(std::string_view row) { Do(Concat("debug press ", row)); }
  void Set(std::string_view row, std::string_view value) {
    Do(Concat("debug set ", row, " ", value));
  }
  std::string Get(std::string_view row) { return Do(Concat("debug get ", row)); }
  std::string Report(std::string_view source) {
    return Lines(Concat("debug texts ", source)).at(0)["text"].Text();
  }
};
