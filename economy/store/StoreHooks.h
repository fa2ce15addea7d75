#pragma once
// What the store asks of events and games on higher floors. Those that put items of their own into
// its list join the events of GameStoreUI instead.

#include "app/Steps.h"
#include "engine/data/Decimal.h"

#include <string>

struct StoreHooks {
  static inline Lasting<StoreHooks> Get;

  // ---- for a player who is out of coins, before the store, in this order ----
  // Shows the super bundle if it is due, says so, and tells once when that has closed. The store
  // follows, unless it has brought him coins.
  Question<bool, Action> showSuperBundle{"StoreHooks.showSuperBundle"};
  // Shows the sale ladder if it is due, says so, and tells once whether its pack was bought. If
  // not, the store follows.
  Question<bool, Callback<void(bool)>> showWaterfallSale{"StoreHooks.showWaterfallSale"};

  // The coins of a pack as a game with millions of them writes them, such as "8.3M"; else in full.
  Question<std::string, const Decimal&> shortCoins{"StoreHooks.shortCoins"};

  // ---- the slot machine ----
  Question<int> spinsOf199Pack{"StoreHooks.spinsOf199Pack"};  // at the player's level
};
