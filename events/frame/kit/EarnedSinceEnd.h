#pragma once
// The golden currency that comes after the end of a contest. While its result is still to be told,
// the next run may have begun unknown to the game. It counts there, as soon as that one is known.

class WGEventHandler;

struct EarnedSinceEnd {
  static void Keep(const WGEventHandler& over, int amount);
  static void GiveTo(WGEventHandler& next);  // by OnAppleAwarded; the controller does so after Init
};
