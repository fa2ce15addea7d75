#pragma once
// Promises a gift on the way to a set level, and opens it there, once for each player. Only those
// who can still try the golden ticket for free hear of it, and only right after a finished level.

#include "app/KestrelSingleton.h"

class MysteryGiftManager : public KestrelSingleton<MysteryGiftManager> {
 public:
  static constexpr std::string_view kGift = "mystery gift";
  bool recentlyLeveledUp = false;  // from the end of a level until the next one stands

  void OnPlayerLevelUp();   // at the gift's level it is due, however long the next one waits
  void OnGameSceneBegan();  // the promise, if it is due
  void OnSceneChange();     // the gift, if it is due

  // Its popup says so, together with what it gives. Until then a gift that was due comes again.
  static void MarkReceived();

 private:
  Routine ForgetLevelUp();
};
