#pragma once
// What the bonus wheel and the bonus slots pay. Events tell it before the player gets there.

#include "app/econ/FeatureEcon.h"

struct BonusGameEcon : FeatureEcon<BonusGameEcon> {
  FilledList<int> bonusGameWheelAwardCoins = {25, 50, 75, 100};
  FilledList<int> bonusGameWheelAwardGoldenCurrency = {100, 250, 500, 1000};
  int maxBonusGameWheelAwardCoins() const { return bonusGameWheelAwardCoins.back(); }
  int maxBonusGameWheelAwardGoldenCurrency() const {
    return bonusGameWheelAwardGoldenCurrency.back();
  }
};
