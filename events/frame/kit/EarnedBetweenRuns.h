#pragma once
// The golden currency that comes while no run of a contest is known to be on. The next may have
// begun unknown to the game: offline, or while the result of the last is still to be told. There it
// counts, as soon as that one is known. The controller sees to both.

#include <string_view>

class WGEventHandler;

struct EarnedBetweenRuns {
  static void Keep(std::string_view type, int amount);
  static void GiveTo(WGEventHandler& next);  // by OnAppleAwarded, after its Init
};
