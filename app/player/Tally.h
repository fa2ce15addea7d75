#pragma once
// How much each of the player's devices has added to something, and how much of it was used up
// there. Only that device changes its own two numbers, and they only rise. So when two saves are
// joined the higher ones hold (JoinedSetting::Fuller), and what was added apart adds up.

#include "engine/data/Json.h"

struct Tally {
  static void Add(Json& tally, int change);  // below 0: used up
  static int Left(const Json& tally);        // all in all
};
