#pragma once
// The machine's own date and time, on which Clock and ClockSetting stand. The environment may move
// it for a whole family of programs: so every run of the tests, with all the games and servers that
// it starts, begins on the same day at the same hour.

#include "engine/data/DateTime.h"

#include <string>

struct MachineTime {
  static DateTime now();      // UTC
  static std::string Boot();  // another each time that the machine is switched on
  // For tests: from now on it is that much later than `utc`, here and in the programs started from
  // here. To be called before there is a second thread.
  static void StartAt(DateTime utc);
};
