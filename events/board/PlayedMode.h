#pragma once
// Where a level belongs: the same number is another level in each mode and in each category pack.
// Events keep one with the level that they have singled out.

#include "words/levels/GameplayMode.h"

#include <string>

struct PlayedMode {
  GameplayMode mode = GameplayMode::NormalProgression;
  std::string secondaryId;  // of the pack; empty in other modes

  static PlayedMode Now();
  bool IsNow() const;
};

// A board stands, and its level is not settled yet.
bool IsLevelInPlay();
