#pragma once
// The driver's commands `player` and `knob`, and what features share with them: a game adds its
// balances to the one, and a command that has changed something on the server lets the game fetch
// it as the other does.

#include "app/Steps.h"
#include "engine/data/Json.h"

class Driver;
struct DriverAnswer;

class ServerCommands {
 public:
  // Each adds members to the line of `player`: balances.Set("lives", ...).
  static inline Lasting<Steps<Json&>> Balances;

  // The game synchronises its player now. Returns when the answer is taken over, or says why not.
  static DriverAnswer Synchronise(Driver& driver);
};
