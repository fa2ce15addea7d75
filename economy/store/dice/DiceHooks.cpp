/*
 * Makes the dice hooks on first use and never deletes them.
 */
#include "economy/store/dice/DiceHooks.h"

DiceHooks& DiceHooks::Get() {
  static auto& hooks = *new DiceHooks;
  return hooks;
}

static const DiceHooks& diceHooks = DiceHooks::Get();
