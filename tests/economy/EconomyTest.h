#pragma once
// A player in the lobby, online, with the shipped knobs; store and ad service are up.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "tests/support/GameTest.h"

class EconomyTest : public GameTest {
 protected:
  // The popups that come once by themselves have been seen.
  void Begin(int level = 30) {
    StartServer();
    Do("clock 2027-03-01T12:00:00Z");
    App::Player()->SetLevel(level);
    App::Player()->SaveState();
    for (const char* const seen : {"seen_adscontrol", "seen_freehint"}) Prefs::SetInt(seen, 1);
    Start();
    Settle();
  }
  void StartAgain() {
    Restart();
    Settle();
  }
  // An answer may bring the next request: a purchase is reported, consumed and uploaded.
  void Settle() {
    for (int round = 0; round < 3; ++round) {
      Do("idle");
      Frames(3);
    }
  }

  std::vector<Json> Tracked(std::string_view event) { return Lines(Concat("tracked ", event)); }
};
