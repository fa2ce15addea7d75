/*
 * Gives each field of WordLevelEcon the short name of its knob; the table refers to the one
 * instance that Get returns.
 */
#include "words/levels/WordLevelEcon.h"

static const FeatureKnobs wordLevelKnobs([]() -> KnobTable {
  WordLevelEcon& econ = WordLevelEcon::Get();
  return {
      {"r_lwm", econ.remLevelWordMax, 1},
      {"r_wrp", econ.remWordRemovalPercentage, 0, 100},
      {"h_d_l", econ.LXQHardLevels},
      {"lws", econ.levelSkipEnabled},
      {"fflll", econ.finalForcedLetterLayoutLevel},
      {"wd_fl", econ.definitionFtuxLevel},
      {"ft_e", econ.ftuxTutorialEnabled},
  };
});
