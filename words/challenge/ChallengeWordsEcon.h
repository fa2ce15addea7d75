#pragma once
// How often a level has a challenge word.

#include "app/econ/FeatureEcon.h"

struct ChallengeWordsEcon : FeatureEcon<ChallengeWordsEcon> {
  int ChallengeWordsUnlockLevel = -1;
  int ChallengeWordsLevelCooldown = 3;
  int ChallengeWordsWordChance = 30;  // percent
};
