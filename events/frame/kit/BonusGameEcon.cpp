/*
 * Lets two knobs set the bonus wheel's awards of coins and golden currency.
 */
#include "events/frame/kit/BonusGameEcon.h"

static const FeatureKnobs bonusGameKnobs([]() -> KnobTable {
  BonusGameEcon& econ = BonusGameEcon::Get();
  return {
      {"bgw.c", econ.bonusGameWheelAwardCoins},
      {"bgw.gc", econ.bonusGameWheelAwardGoldenCurrency},
  };
});
