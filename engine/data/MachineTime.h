#pragma once
// The machine's own date and time, on which Clock and ClockSetting stand. A change of the machine's
// date moves nothing: between two starts of the machine, time passes by its steady clock. Only
// while the machine is off its date has to tell how long that was. If it was ahead then, that is
// taken back as soon as it is right, within two days; and given again if the date returns to it.
//
// The environment may move it for a whole family of programs: so every run of the tests, with all
// the games and servers that it starts, begins on the same day at the same hour.

#include "engine/data/DateTime.h"

#include <string>
#include <string_view>

struct MachineTime {
  static DateTime now();      // UTC
  static TimeSpan steady();   // since the machine was switched on, also while it sleeps
  static std::string Boot();  // another each time that the machine is switched on
  // What a program keeps with its data, so that the next one goes on from there.
  static std::string ToKeep();
  static void GoOnFrom(std::string_view kept);
  // For tests: the machine's date says so from now on, here and in the programs started from here.
  // To be called before there is a second thread.
  static void StartAt(DateTime utc);
};
