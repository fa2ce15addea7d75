#pragma once
// The time left, as every timer of the game shows it.

#include "engine/data/DateTime.h"

#include <string>

class GenericStringExtentions {
 public:
  // "04:05", "26:00:00"; nothing is left of less than no time. Not formatted: "1.02:00:00".
  static std::string ToString(TimeSpan span, bool formatted = true);
};
