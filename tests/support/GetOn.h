#pragma once
// For tests of the whole game, in which windows come by themselves: one tap, as by a player who
// takes what is given, buys nothing and wants to get on. False when there is nothing to tap.
//
//   while (!Does("solve")) GetOn([this](const std::string& tap) { return Does(tap); });

#include "tests/support/LocalServer.h"

#include <string>

template <class Does>
bool GetOn(Does does) {
  for (const std::string name :
       {"Continue", "Collect", "AddToPiggy", "WGGiftRewardPopup/GiftBox",
        "WGGiftRewardPopup/Rewards", "QZRGiftRewardPopup/GiftBox", "Rewards/NoThanks",
        "QZRGiftRewardPopup/Rewards", "Boxes/Box2", "Choose/LXQ_Button_Green_Continue",
        "Choice/First", "Onward/Next", "\"COLLECT\"", "\"GOT IT\"", "\"OK\"", "Close"})
    if (does("tap " + name)) return true;
  // The forest's chests, and the rival to whom an axe or a shovel leads.
  for (const std::string name : {"Place/Chest", "\"LET'S GO\"", "Lesson/Target", "Picking/Target",
                                 "Spot0/Cross", "Spot1/Cross", "Spot2/Cross", "Result/Leave"})
    if (does("tap " + name)) return true;
  return does("tap Piggy1") && does("tap Piggy2") && does("tap Piggy3");  // a raid
}

// Gives the command as soon as it can be given, and taps on until then.
template <class Does>
bool GetPast(Does does, const std::string& command) {
  for (int seconds = 0; seconds < 40; ++seconds) {
    if (does(command)) return true;
    GetOn(does);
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
