#pragma once
// The time that an event or offer still lasts, as players read it. Never less than nothing.

#include "engine/data/DateTime.h"

struct TimeLeft {
  static TimeSpan Until(DateTime utc);  // by the clock of the game's rules

  static std::string Full(TimeSpan left);       // "1d 2h 3m 4s"
  static std::string ToMinutes(TimeSpan left);  // "1d 2h 3m"
  static std::string Brief(TimeSpan left);      // the same without empty days: "2h 3m 4s"
  static std::string Digits(TimeSpan left);     // "01:02:03:04", "02:03:04"
  static std::string Ticking(TimeSpan left);    // "1:02:03:04", "0:02:03:04"
  static std::string EndsIn(TimeSpan left);     // "Ends in 0:02:03:04"
};
