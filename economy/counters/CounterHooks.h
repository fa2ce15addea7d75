#pragma once
// Balances that are kept on higher floors. Their owners answer; elsewhere they are 0.

#include "app/Steps.h"

struct CounterHooks {
  static inline Lasting<CounterHooks> Get;

  Question<int> spins{"CounterHooks.spins"};          // of the slot machine
  Question<int> diceRolls{"CounterHooks.diceRolls"};  // of the running board event
};
