#pragma once
// A price on show is the one that is charged. What a thing costs may change while the player looks
// at it, with the server's knobs for one. So whoever shows such a price writes it in a function of
// its own, and has that run again:
//
//   Prices::changed.Add(this, &HintButton::ShowPrice);

#include "engine/scene/Callback.h"

class Prices {
 public:
  static Event<> changed;  // or maybe not: it runs after each answer of the server
};
