#include "engine/data/MachineTime.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>
#include <optional>
#include <time.h>

namespace {

constexpr const char* kShiftVariable = "WORD_GAMES_TIME_SHIFT";

// CLOCK_BOOTTIME counts while the machine sleeps, CLOCK_MONOTONIC does not.
#ifdef CLOCK_BOOTTIME
constexpr clockid_t kSteady = CLOCK_BOOTTIME;
#else
constexpr clockid_t kSteady = CLOCK_MONOTONIC;
#endif

TimeSpan Ask(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return TimeSpan::FromTicks(time.tv_sec * TimeSpan::kTicksPerSecond + time.tv_nsec / 100);
}

TimeSpan& Shift() {
  static TimeSpan shift = [] {
    TimeSpan inherited;
    if (const char* const text = std::getenv(kShiftVariable)) FromText(text, inherited);
    return inherited;
  }();
  return shift;
}

// What the machine shows to its owner.
DateTime Shown() {
  return DateTime::FromUnixSeconds(0) + Ask(CLOCK_REALTIME) + Shift();
}

struct Known {
  DateTime time;
  TimeSpan steady;      // when it was that time
  TimeSpan aheadSince;  // when the date began to show more than that; 0: it doesn't
};

std::mutex knownMutex;
std::optional<Known> known;

// Just switched on, a machine may still be setting its date. And where that has been ahead for
// days, it was the steady clock that stood still, as in a virtual machine that was paused.
void FollowDate(Known& last, DateTime time, TimeSpan steady) {
  const TimeSpan minute = TimeSpan::FromMinutes(1);
  const DateTime shown = Shown();
  if (shown <= time + minute)
    last.aheadSince = {};
  else if (last.aheadSince == TimeSpan())
    last.aheadSince = steady;
  else if (steady < minute * 2 || steady - last.aheadSince > TimeSpan::FromDays(2))
    last = {shown, steady};
}

}  // namespace

DateTime MachineTime::now() {
  const std::scoped_lock lock(knownMutex);
  const TimeSpan now = steady();
  if (!known) known = {Shown(), now};
  FollowDate(*known, known->time + (now - known->steady), now);
  return known->time + (now - known->steady);
}

TimeSpan MachineTime::steady() {
  return Ask(kSteady);
}

std::string MachineTime::Boot() {
  static const std::string boot = Trim(Files::Read("/proc/sys/kernel/random/boot_id").value_or(""));
  return boot;
}

std::string MachineTime::ToKeep() {
  const DateTime time = now();
  const std::scoped_lock lock(knownMutex);
  return Concat(Boot(), " ", time, " ", steady(), " ", known->aheadSince);
}

void MachineTime::GoOnFrom(std::string_view kept) {
  const std::vector<std::string> parts = Split(kept, " ");
  Known last;
  if (parts.size() != 4 || !FromText(parts[1], last.time) || !FromText(parts[2], last.steady) ||
      !FromText(parts[3], last.aheadSince))
    return;
  const std::scoped_lock lock(knownMutex);
  known = parts[0] == Boot() ? last : Known{std::max(last.time, Shown()), steady()};
}

void MachineTime::StartAt(DateTime utc) {
  Shift() += utc - Shown();
  setenv(kShiftVariable, ToText(Shift()).c_str(), 1);
  known.reset();
}
