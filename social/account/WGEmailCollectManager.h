#pragma once
// Decides when a player who has given no e-mail address is offered coins for one, in
// WGEmailCollectPopup.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"

class WGEmailCollectManager : public KestrelSingleton<WGEmailCollectManager> {
 public:
  static bool IsAvailable();  // at the player's level
  bool CanCollect();          // he has no address, and has been left in peace for long enough
  bool CheckAvailable();      // both, online, in a game that asks
  void HandleResponded();     // the window has closed, in whatever way

  DateTime LastRequestedTime();
  void SetLastRequestedTime(DateTime time);

 private:
  DateTime _LastRequestedTime;  // the earliest: not read yet
};
