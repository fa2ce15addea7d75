#pragma once
// What a video is worth to this player, for every screen that offers one.

#include "engine/data/Decimal.h"

enum class CurrencyRewardType { Coins = 0, Gems = 1, Spin = 2 };

struct VideoReward {
  static Decimal Coins();      // by the number of purchases
  static Decimal PetBonus();   // on top of them
  static Decimal GalaBonus();  // the same during a gala, for holders of the golden ticket

  // Who has none may still buy it for the video that he has just watched. The bonus then comes with
  // the ticket, however late that arrives, or when he collects.
  static void OfferGalaBonus(std::string_view source);  // for tracking; empty: no more
  static Decimal CollectGalaBonus();                    // what he has had of it by then
};
