#pragma once
// Decides when a player who has given no e-mail address is offered coins for one, in
// WGEmailCollectPopup.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"

#include <string_view>

class WGEmailCollectManager : public KestrelSingleton<WGEmailCollectManager> {
 public:
  static constexpr std::string_view kPrize = "e-mail address";  // which he has once

  static bool IsAvailable();  // at the player's level
  bool CanCollect();          // he has given none, and has been left in peace for long enough
  bool CheckAvailable();      // both, online, in a game that asks
  void HandleResponded();     // the window has closed, in whatever way

  DateTime LastRequestedTime();
  void SetLastRequestedTime(DateTime time);

 private:
  DateTime _LastRequestedTime;  // the earliest: not read yet
};
