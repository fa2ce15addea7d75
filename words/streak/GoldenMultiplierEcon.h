#pragma once
// What the golden multiplier costs, and how far it grows.

#include "app/econ/FeatureEcon.h"

struct GoldenMultiplierEcon : FeatureEcon<GoldenMultiplierEcon> {
  bool gm_enabled = false;
  float gm_defaultMultiplier = 1;
  float gm_defaultMultiplierCost = 100;
  float gm_multiplierIncrement = 0.1f;
  float gm_costIncrementCoefficient = 1.15f;
  float gm_maxGoldenMultiplier = 100;
};
