#include "engine/data/MachineTime.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"

#include <cstdlib>
#include <time.h>

static constexpr const char* kShiftVariable = "WORD_GAMES_TIME_SHIFT";

static DateTime SystemUtc() {
  timespec time;
  clock_gettime(CLOCK_REALTIME, &time);
  return DateTime::FromUnixSeconds(time.tv_sec) + TimeSpan::FromTicks(time.tv_nsec / 100);
}

static TimeSpan& Shift() {
  static TimeSpan shift = [] {
    TimeSpan inherited;
    if (const char* const text = std::getenv(kShiftVariable)) FromText(text, inherited);
    return inherited;
  }();
  return shift;
}

DateTime MachineTime::now() {
  return SystemUtc() + Shift();
}

std::string MachineTime::Boot() {
  static const std::string boot = Trim(Files::Read("/proc/sys/kernel/random/boot_id").value_or(""));
  return boot;
}

void MachineTime::StartAt(DateTime utc) {
  Shift() = utc - SystemUtc();
  setenv(kShiftVariable, ToText(Shift()).c_str(), 1);
}
