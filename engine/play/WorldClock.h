#pragma once
// Keeps the Clock of a desktop in step with its world: time that a script or a fast game has let
// pass stays passed after a restart, and is the time of the local server, too (see ClockSetting).
// What a player does to the device's own clock and time zone is remembered beside it.

#include "engine/data/DateTime.h"

struct HttpAnswer;

class WorldClock {
 public:
  // Sets Clock as it was left in the data folder, or as the options say, and keeps it in step.
  static void Start();
  // Keeps it in step as it stands: for a test, whose Clock outlives a run of the game. Whatever
  // moves the clock below does this by itself.
  static void Attach();

  static DateTime now();  // UTC, whatever the device's clock shows
  static void Pass(TimeSpan span);
  static void Set(DateTime utc);  // a later time comes as time that passes
  static void ShiftDevice(TimeSpan span);
  static void SetZone(TimeSpan fromUtc);
  // The device, before the next start: only its own clock is left to it then, which may have been
  // set by so much.
  static void SwitchOffAndOn(TimeSpan set = {});

  // Notes on disk how much time has passed. A fast game does so by itself every few seconds.
  static void Remember();
  // Takes over the setting of the server that sent this answer, if that is further.
  static void Follow(const HttpAnswer& answer);
};
