#pragma once
// How levels of the word board are made, and how newcomers are helped into them.

#include "app/econ/FeatureEcon.h"

#include <vector>

struct WordLevelEcon : FeatureEcon<WordLevelEcon> {
  // Levels with too many answers lose some.
  int remLevelWordMax = 24;
  int remWordRemovalPercentage = 20;
  std::vector<int> LXQHardLevels;
  bool levelSkipEnabled = false;
  int finalForcedLetterLayoutLevel = 12;
  int definitionFtuxLevel = 3;
  bool ftuxTutorialEnabled = true;
};
