#pragma once
// For letter tiles and pets: a player with coins who knows the hints, and meets no event or bundle.

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "tests/support/GameTest.h"

class CollectorTest : public GameTest {
 protected:
  // After StartServer.
  void StartAtLevel(int level) {
    server().Ask("POST", "/local/knobs",
                 R"({"word_gameplay": {"ac_l": -1, "lt_sb_v2": {"sch": []}}})");
    App::Player()->SetLevel(level);
    App::Player()->SetCredits(1000);
    Prefs::UsedHint(false);
    Prefs::SetHasUsedHintPicker(true);
    Prefs::SetHasUsedHintMega(true);
    Start();
    Do("event none");
  }
};
