/*
 * Ties the collection's tunable numbers to short names, most with limits; the two display and
 * unlock levels go without, since a negative value there switches the entry off.
 */
#include "features/alphabet/AlphabetEcon.h"

static const FeatureKnobs alphabetKnobs([]() -> KnobTable {
  AlphabetEcon& econ = AlphabetEcon::Get();
  return {
      {"ack.cc_rew", econ.ab_completeCollectionReward, 0, Knob::kMostCoins},
      {"ack.lpt_min", econ.ab_minLevelsPerTile, 0, Knob::kMostTimes},
      {"ack.lpt_max", econ.ab_maxLevelsPerTile, 0, Knob::kMostTimes},
      {"ack.t_r_frq", econ.ab_postLevelTileFreq_Modulo, 1, Knob::kMostTimes},
      {"ack.lvl", econ.ab_unlockLevel},
      {"ack.rd_cst", econ.ab_redrawCoinCost, 0, Knob::kMostCoins},
      {"h_s.alph", econ.alphButtonDisplayLevel},
  };
});
