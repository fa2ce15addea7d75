#pragma once
// Something that is won or paid for, and what may come before the player has it. Each feature
// brings its own places; what goes through them is in WonAndPaidTest.cpp.

#include "tests/program/Registered.h"
#include "tests/program/RowPlayer.h"

class WonAndPaidTest : public RowPlayer {
 public:
  enum class Break { kNone, kKill, kBack, kHome, kLink, kTwoDays, kEnd, kOfflineStart };

  // Offers and ads that come before it are put away.
  void TapIn(std::string_view window, std::string_view button);
  // Whatever window it was on, or is. The gain.
  std::string CollectIn(std::string_view window, std::string_view button);
  std::string Gain() { return ToText(Coins() - kCoins); }

  // The store confirms only later.
  void Pay(std::string_view button);
  std::string Settle();  // the gain

  // They have heard nothing of each other since it was won.
  void TakeOnTwoDevices(const std::function<void()>& take);

  static std::string LettersShown();  // on the word board

  std::string noted;  // by a row, to compare

 protected:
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
};

// The player begins in the lobby, with a thousand coins.
struct WonPlaceRow {
  std::string folder;  // that has the button or takes the payment
  GameId game;
  int level;
  WonAndPaidTest::Break between;        // in the short run
  void (*win)(WonAndPaidTest& player);  // or pays
  // Takes what is still to take, and tells what has come of it.
  std::string (*have)(WonAndPaidTest& player);
  std::string expected;
};
using WonPlace = Registered<WonPlaceRow>;

// A folder whose buttons only lead on, or that another one's row or test tries as well.
struct NoWonPlaceRow {
  std::string folder;
};
using NoWonPlace = Registered<NoWonPlaceRow>;
