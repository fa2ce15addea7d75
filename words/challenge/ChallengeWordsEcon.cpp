/*
 * Ties the keys c_w.ul, c_w.lc and c_w.ch to the fields of ChallengeWordsEcon, with bounds of 0
 * and 1000 on the cooldown alone.
 */
#include "words/challenge/ChallengeWordsEcon.h"

static const FeatureKnobs challengeWordsKnobs([]() -> KnobTable {
  ChallengeWordsEcon& econ = ChallengeWordsEcon::Get();
  return {
      {"c_w.ul", econ.ChallengeWordsUnlockLevel},
      {"c_w.lc", econ.ChallengeWordsLevelCooldown, 0, 1000},
      {"c_w.ch", econ.ChallengeWordsWordChance},
  };
});
