#pragma once
// What is left of a time, as clocks count it down or in words. Nothing is left of less than no
// time.

#include "engine/data/DateTime.h"

#include <string>

struct ClockText {
  static std::string Hours(TimeSpan left);  // "26:03:04"
  static std::string Days(TimeSpan left);   // "01:02:03:04"
  static std::string Short(TimeSpan left);  // the two largest: "1d 2h", "2h 3m", "3m 4s"
};
