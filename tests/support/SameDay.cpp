// Calendars, daily windows and reminders all follow the date, so no test may depend on when and
// where it is run: it is always the same afternoon, in UTC.

#include "engine/data/MachineTime.h"

#include <cstdlib>

static const bool set = [] {
  setenv("TZ", "UTC", 1);
  MachineTime::StartAt(DateTime::FromUnixSeconds(1'798'300'800));  // 2026-12-26 16:00
  return true;
}();
