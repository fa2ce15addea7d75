#pragma once
// For tests of the whole game, in which windows come by themselves: one tap, as by a player who
// takes what is given, buys nothing and wants to get on. False when there is nothing to tap.
//
//   while (!Does("solve")) GetOn([this](const std::string& tap) { return Does(tap); });

#include <string>

template <class Does>
bool GetOn(Does does) {
  for (const std::string name :
       {"Continue", "Collect", "WGGiftRewardPopup/GiftBox", "WGGiftRewardPopup/Rewards",
        "Boxes/Box2", "\"GOT IT\"", "\"OK\"", "Close"})
    if (does("tap " + name)) return true;
  return false;
}
