#pragma once
// The one clock of the program; nothing else asks the system for the time. Tests, the driver and
// the debug page can stop it, let time pass or set the device's time as a player would. All of it
// may be called from any thread.

#include "engine/data/DateTime.h"

class Clock {
 public:
  static DateTime utcNow();
  static DateTime localNow();
  static DateTime today();  // midnight, local
  // What the server says it is, carried on by realSeconds, so a changed device clock does not
  // move it. The device's UTC until a server has answered.
  static DateTime serverNow();
  static bool hasServerTime();
  // Seconds since the program started. Never goes back, and goes on while the device sleeps.
  static double realSeconds();

  static DateTime ToLocal(DateTime utc);
  static DateTime ToUtc(DateTime local);

  static void SetServerNow(DateTime utc);

  // Lets time pass at once, for all of the above; also while stopped.
  static void Advance(TimeSpan span);
  // Changes the time of the device only, as in its settings.
  static void SetUtcNow(DateTime utc);
  static void Stop();
  static void Go();
  // A fixed distance from UTC instead of the system's time zone.
  static void SetTimeZone(TimeSpan fromUtc);

  // Back to the real time and time zone, with no server time.
  static void Reset();
};
