#pragma once
// For tests that play the restaurants in the real program.

#include "tests/support/PlayedTest.h"

class PlayedRestaurantTest : public PlayedTest {
 protected:
  void Start() { PlayedTest::Start("--game Larderlux"); }
  int64_t Own(const char* what) { return Lines("restaurant").at(0)[what].Long(); }
};
