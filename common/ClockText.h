#pragma once
// What is left of a time, as clocks count it down. Nothing is left of less than no time.

#include "engine/data/DateTime.h"

#include <string>

struct ClockText {
  static std::string Hours(TimeSpan left);  // "26:03:04"
  static std::string Days(TimeSpan left);   // "01:02:03:04"
};
