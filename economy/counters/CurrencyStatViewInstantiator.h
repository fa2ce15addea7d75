#pragma once
// Gives a screen the plain counter of a currency, with nothing that flies to it.

#include "common/resources/StatViewInstantiatior.h"
#include "engine/data/Names.h"

enum class CounterCurrency { coins, gems, golden, streak, spins };
ENUM_NAMES(CounterCurrency, coins, gems, golden, streak, spins)

class CurrencyStatViewInstantiator : public StatViewInstantiatior {
 public:
  using CurrencyType = CounterCurrency;
  CurrencyType currencyType = CurrencyType::coins;

 protected:
  void SetupAnimatedElements() override {}
  SceneObject* GetMoldkitFromTheme() override;
  void OverrideStatViewPostion(SceneObject* rect) override;
};
