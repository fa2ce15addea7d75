#pragma once
// What time it is, where that decides something for good. The clock of the game goes by the server
// (engine/data/Clock.h); here the server's answers reach it, and outlive a restart.
//
// Once the device was switched off and on, the clock goes on from the last save, until there is an
// answer: it may be behind then, and a date that was set brings a day at most. Only while no server
// has ever answered does a start have to wait for one, a second or so. Until then nothing ends, and
// nothing is given for time that has passed:
//
//   if (!TrueTime::IsKnown()) return;  // asked again soon
//
// A date in the save may stem from a clock that was ahead, and would lock something until then. Who
// keeps when something has happened mends it before he reads it:
//
//   if (TrueTime::MendKept(status.lastFed)) Save();

#include "app/support/DateTimeCheat.h"

class Json;

class TrueTime {
 public:
  static void Recall();  // as the game starts
  static void Hear(const Json& answer);

  // True as well when no answer has come for ten seconds, or the device is offline.
  static bool IsKnown();
  // A date that lies further ahead than it can, becomes `latest`, which is local for a local date,
  // and later than now for something that was to come. True when it did.
  static bool MendKept(DateTime& kept, DateTime latest = DateTimeCheat::UtcNow());
};
