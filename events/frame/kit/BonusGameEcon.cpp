#include "events/frame/kit/BonusGameEcon.h"

static const BonusGameEcon::Knobs bonusGameKnobs([](BonusGameEcon& econ) -> KnobTable {
  return {
      {"bgw.c", econ.bonusGameWheelAwardCoins},
      {"bgw.gc", econ.bonusGameWheelAwardGoldenCurrency},
  };
});
