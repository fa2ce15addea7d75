#include "words/challenge/ChallengeWordsEcon.h"

static const ChallengeWordsEcon::Knobs challengeWordsKnobs(
    [](ChallengeWordsEcon& econ) -> KnobTable {
      return {
          {"c_w.ul", econ.ChallengeWordsUnlockLevel},
          {"c_w.lc", econ.ChallengeWordsLevelCooldown, 0, 1000},
          {"c_w.ch", econ.ChallengeWordsWordChance},
      };
    });
