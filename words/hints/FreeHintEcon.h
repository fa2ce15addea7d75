#pragma once
// Hints without coins: to try them out, for who struggles, for a full meter.

#include "app/econ/FeatureEcon.h"

struct FreeHintEcon : FeatureEcon<FreeHintEcon> {
  int freeHintInitialTooltip = 3;  // levels at which the trial is explained
  int freeHintEndingTooltip = 45;
  int spHintsPerLevel = 2;
  float spHintConstant = 2.2f;  // factor of the wait between two of them
  int spHintStartLevel = 50;
  int spHintEndLevel = 120;
  int hintMeterFreeHints = 1;
};
