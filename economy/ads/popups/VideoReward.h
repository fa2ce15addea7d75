#pragma once
// What a video is worth to this player, for every screen that offers one.

#include "engine/data/Decimal.h"

#include <string>

enum class CurrencyRewardType { Coins = 0, Gems = 1, Spin = 2 };

struct VideoReward {
  static Decimal Coins();     // by the number of purchases
  static Decimal PetBonus();  // on top of them
};
