#pragma once
// The golden currency that comes after the end of a contest. While its result is still to be told,
// the next run may have begun unknown to the game. It counts there, as soon as that one is known.
// The controller sees to both.

class WGEventHandler;

struct EarnedSinceEnd {
  static void Keep(const WGEventHandler& event, int amount);  // if it is a contest, and over
  static void GiveTo(WGEventHandler& next);                   // by OnAppleAwarded, after its Init
};
