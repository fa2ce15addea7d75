#pragma once
// What can hold back the end of a level, so that the player sees it through first.

#include "engine/data/Names.h"

enum class LevelCompleteBlockerType {
  MYSTERY_CHEST,
  PIGGY_BANK,
  EVENT_POINT_GAIN_V1,
  EVENT_POINT_GAIN_V2,
  EVENT_PROGRESS_FLYAWAY,
};
ENUM_NAMES(LevelCompleteBlockerType, MYSTERY_CHEST, PIGGY_BANK, EVENT_POINT_GAIN_V1,
           EVENT_POINT_GAIN_V2, EVENT_PROGRESS_FLYAWAY)
