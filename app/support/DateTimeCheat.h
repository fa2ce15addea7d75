#pragma once
// The clock that all game rules go by: cooldowns, daily resets, event phases, stored times. It is
// the server's, in the time zone of the device. On test devices testers can move it, so that a week
// passes in a moment.

#include "engine/data/DateTime.h"
#include "engine/scene/Callback.h"

#include <string>

class DateTimeCheat {
 public:
  static DateTime Now();  // local
  static DateTime UtcNow();
  static DateTime Today();      // midnight, local
  static DateTime ServerNow();  // the same as UtcNow
  static int Seconds();         // how far the clock is moved ahead: 0 unless on a test device

  // Moves the clock further, for this and later runs. Features hear of it by "OnDeferredReady" and
  // look at their timers again.
  static void AddSeconds(int seconds, bool postNotification = true, Object* sender = nullptr);
  static void AddDays(int days, bool postNotification = true, Object* sender = nullptr);
  static void ResetDate(Object* sender = nullptr);

  // For debug pages: the stored distance and the time by it, whatever the device.
  static int mSeconds();
  static Event<>& simulatedDateChanged;
  static std::string GetSimulatedDate();
  static DateTime GetSimulatedDateTime();
  static DateTime GetSimulatedUTCDateTime();  // Nothing calls this yet.
};
