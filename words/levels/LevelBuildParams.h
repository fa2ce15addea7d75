#pragma once
// What a caller may ask of the makers of levels. It sets only what matters to it: -1 leaves a
// number to the maker.

#include "engine/data/Text.h"

#include <string>

struct LevelBuildParams {
  int amountRequired = -1;  // answers
  int common_minRequiredWordLength = -1;
  int uncommon_minRequiredWordLength = -1;
  int rare_minRequiredWordLength = -1;
  int rare_maxRequiredWordLength = -1;
  bool runWordRemoval = false;
  bool isChallengingLevel = false;
  bool calculateAvailableExtraRequired = true;
};

struct DynamicLevelBuildParams : LevelBuildParams {
  int levelWordLength = 0;
  bool includeAvailableExtra = true;
};

struct BuildLevelBasedOnWordParams : LevelBuildParams {
  std::string levelWord;
  bool includeUncommonAsRequiredWords = false;
  int requiredExtraWords = 0;
  bool ignoreRetries = false;
};

// Where a player level past the predefined ones stands.
struct LevelDefinition {
  int Chapter = 0;
  int Level = 0;
  int ChapterLevel = 0;

  std::string ToString() const {
    return Format("[Chapter:{0}, Level:{1}, ChapterLevel:{2}]", Chapter, Level, ChapterLevel);
  }
};
