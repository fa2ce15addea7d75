#pragma once
// What the store asks of events and games on higher floors. Those that put items of their own into
// its list join the events of GameStoreUI instead.

#include "app/Steps.h"

struct StoreHooks {
  static inline Lasting<StoreHooks> Get;

  // ---- for a player who is out of coins, before the store, in this order ----
  // Shows the super bundle if it is due, and says so. The store opens all the same.
  Question<bool> showSuperBundle{"StoreHooks.showSuperBundle"};
  // Shows the sale ladder if it is due, says so, and tells once whether its pack was bought. If
  // not, the store follows.
  Question<bool, Callback<void(bool)>> showWaterfallSale{"StoreHooks.showWaterfallSale"};

  // ---- the slot machine ----
  Question<int> spinsOf199Pack{"StoreHooks.spinsOf199Pack"};  // at the player's level
};
