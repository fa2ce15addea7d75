#pragma once
// What the player is playing. Each mode keeps its own current level, under the name of the mode.

#include "engine/data/Names.h"

enum class GameplayMode {
  NormalProgression = 1,  // level after level
  DailyChallenges = 2,
  MissedDailyChallenges = 3,  // one of an earlier day
  CategoryPacks = 4,
};
ENUM_NAMES(GameplayMode, NormalProgression, DailyChallenges, MissedDailyChallenges, CategoryPacks)
