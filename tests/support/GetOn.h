#pragma once
// For tests of the whole game, in which windows come by themselves. The driver's command `on` is
// one tap, as by a player who takes what is given, buys nothing and wants to get on:
//
//   while (!Does("solve")) Does("on");

#include "tests/support/LocalServer.h"

#include <string>

// Gives the command as soon as it can be given, and taps on until then.
template <class Does>
bool GetPast(Does does, const std::string& command) {
  for (int seconds = 0; seconds < 40; ++seconds) {
    if (does(command)) return true;
    does("on");
    does("wait 1");
  }
  return false;
}

// For tests that count coins over several starts: neither daily bonus nor game of the day comes,
// and nobody asks for friends or an address.
inline void WithoutDailyWindows(const LocalServer& server) {
  server.Ask("POST", "/local/knobs", R"({"word_gameplay": {"db_ftux": {"lvl": 1000000}, "ec_l": -1,
                                           "fr_in": {"FI FTUX": 1000000, "Rcmd Lvl": 1000000}},
                                         "ad_display": {"android_playerLevel_gotw": 1000000}})");
}
