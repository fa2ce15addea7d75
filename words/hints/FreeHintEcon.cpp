/*
 * Ties short keys to the fields of the shared FreeHintEcon, whose header holds their defaults for
 * trial hints, struggle hints and the hint meter.
 */
#include "words/hints/FreeHintEcon.h"

static const FeatureKnobs freeHintKnobs([]() -> KnobTable {
  FreeHintEcon& econ = FreeHintEcon::Get();
  return {
      {"fht.st", econ.freeHintInitialTooltip},
      {"fht.et", econ.freeHintEndingTooltip},
      {"s_h.hpl", econ.spHintsPerLevel, 0, Knob::kMostTimes},
      {"s_h.hc", econ.spHintConstant, 0, Knob::kMostTimes},
      {"s_h.sl", econ.spHintStartLevel},
      {"s_h.el", econ.spHintEndLevel},
      {"hm_ft", econ.hintMeterFreeHints, 0, Knob::kMostTimes},
  };
});
