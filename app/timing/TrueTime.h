#pragma once
// What time it is, where that decides something for good. The clock of the game goes by the server
// (engine/data/Clock.h); here the server's answers reach it, and outlive a restart.
//
// Once the device was switched off and on, the time is a guess until the server answers: it goes on
// from the last save, by the device's clock for a day at most. So a date that was set brings no
// more than one day, and only once. A start waits for its first answer, a second or so, before it
// gives anything for time that has passed:
//
//   if (!TrueTime::IsKnown()) return;  // asked again soon
//
// Without a network it then goes by the guess. What ends something for good, or takes it, doesn't:
// it asks for IsCertain(), and what is paid only online for Clock::hasServerTime().
//
// A date in the save may stem from a clock that was ahead, and would lock something until then, or
// from a guess that was behind, and would soon give it again. Who keeps when something has happened
// mends it before he reads it:
//
//   if (TrueTime::MendKept(status.lastFed)) Save();

#include "app/support/DateTimeCheat.h"

#include <string_view>

class Json;

class TrueTime {
 public:
  static void Recall();  // as the game starts
  // One that came while the game was asleep is read only now, and says nothing about the time.
  static void Hear(const Json& answer, TimeSpan underWay = {});
  // When it was given: from then on it counts the seconds that it names.
  static DateTime Of(const Json& answer);

  // Keeps under this key, enciphered, that something has happened now: for what the player's other
  // devices compare with theirs. Later than it last did, whatever the clock. Before the server has
  // told the time it is only just later, and is put right as soon as that is known.
  static void NoteNow(std::string_view key);

  // True as well when no answer has come for ten seconds, or the device is offline.
  static bool IsKnown();
  // The same, but never by a guess.
  static bool IsCertain();
  // When something has happened, in UTC. True when it was another time.
  static bool MendKept(DateTime& kept);
  // A date that lies further ahead than it can, becomes `latest`, which is local for a local date,
  // and later than now for something that was to come. True when it did.
  static bool MendKept(DateTime& kept, DateTime latest);
};
