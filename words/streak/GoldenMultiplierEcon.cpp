/*
 * Binds the settings of the golden multiplier to the fields of its econ. The switch and the cost
 * coefficient are given without limits, the other four with a lower and an upper one.
 */
#include "words/streak/GoldenMultiplierEcon.h"

static const FeatureKnobs goldenMultiplierKnobs([]() -> KnobTable {
  GoldenMultiplierEcon& econ = GoldenMultiplierEcon::Get();
  return {
      {"go_mu.en", econ.gm_enabled},
      {"go_mu.mult_def", econ.gm_defaultMultiplier, 1, Knob::kMostTimes},
      {"go_mu.init_cost", econ.gm_defaultMultiplierCost, 0, Knob::kMostCoins},
      {"go_mu.mult_inc", econ.gm_multiplierIncrement, 0, Knob::kMostTimes},
      {"go_mu.gr_pow_co", econ.gm_costIncrementCoefficient},
      {"go_mu.mult_max", econ.gm_maxGoldenMultiplier, 1, Knob::kMostTimes},
  };
});
