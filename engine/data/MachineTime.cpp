#include "engine/data/MachineTime.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>
#include <optional>
#include <time.h>
#include <utility>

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

const TimeSpan kMinute = TimeSpan::FromMinutes(1), kUntilCertain = TimeSpan::FromDays(2);

struct Known {
  DateTime time;
  TimeSpan steady;        // when it was that time
  TimeSpan aheadSince;    // when the date began to show more than that; 0: it doesn't
  TimeSpan byDate;        // what only the date has told of, ...
  DateTime doubtedUntil;  // ... and may take back until then
  bool isUntold = false;  // how long the machine was off, as the date was behind
  TimeSpan takenBack;     // wrongly so, if the date shows it again
};

std::mutex knownMutex;
std::optional<Known> known;

Known GoByDate(const Known& last, TimeSpan steady) {
  Known now{.time = Shown(), .steady = steady, .byDate = Shown() - last.time};
  now.takenBack = std::max(-now.byDate, TimeSpan());
  now.doubtedUntil = now.time + kUntilCertain;
  if (now.time >= last.doubtedUntil) return now;
  now.byDate += last.byDate;
  now.doubtedUntil = std::min(now.doubtedUntil, last.doubtedUntil);
  return now;
}

// The date was ahead, and told of time that has never passed.
bool IsRightAgain(const Known& last) {
  const DateTime shown = Shown();
  return last.time < last.doubtedUntil && shown < last.time - kMinute &&
         shown > last.time - last.byDate - kMinute;
}

// The date had been behind for a while, and is what it was before.
bool IsAsBefore(const Known& last) {
  const TimeSpan more = Shown() - last.time - last.takenBack;
  return last.takenBack > TimeSpan() && more < kMinute && -more < kMinute;
}

// Just switched on, a machine may still be setting its date. And where that has been ahead for
// days, it was the steady clock that stood still, as in a virtual machine that was paused.
bool IsRightlyAhead(Known& last) {
  if (Shown() <= last.time + kMinute) {
    last.aheadSince = {};
    return false;
  }
  if (last.aheadSince == TimeSpan()) last.aheadSince = last.steady;
  return last.isUntold || last.steady < kMinute * 2 || IsAsBefore(last) ||
         last.steady - last.aheadSince > kUntilCertain;
}

}  // namespace

DateTime MachineTime::now() {
  const std::scoped_lock lock(knownMutex);
  const TimeSpan now = steady();
  if (!known) known = {Shown(), now};
  known->time += now - std::exchange(known->steady, now);
  if (IsRightlyAhead(*known) || IsRightAgain(*known)) known = GoByDate(*known, now);
  return known->time;
}

TimeSpan MachineTime::steady() {
  return Ask(kSteady);
}

std::string MachineTime::Boot() {
  static const std::string boot = Trim(Files::Read("/proc/sys/kernel/random/boot_id").value_or(""));
  return boot;
}

std::string MachineTime::ToKeep() {
  now();
  const std::scoped_lock lock(knownMutex);
  return Concat(Boot(), " ", known->time, " ", known->steady, " ", known->aheadSince, " ",
                known->byDate, " ", known->doubtedUntil, " ", int{known->isUntold}, " ",
                known->takenBack);
}

void MachineTime::GoOnFrom(std::string_view kept) {
  std::vector<std::string> parts = Split(kept, " ");
  parts.resize(8);  // it may be damaged
  Known last;
  if (!FromText(parts[1], last.time) || !FromText(parts[2], last.steady) ||
      !FromText(parts[3], last.aheadSince))
    return;
  if (FromText(parts[4], last.byDate)) FromText(parts[5], last.doubtedUntil);
  last.isUntold = parts[6] == "1";
  FromText(parts[7], last.takenBack);
  const std::scoped_lock lock(knownMutex);
  known = last;
  if (parts[0] == Boot()) return;
  known->aheadSince = {};
  known->steady = steady();
  known->isUntold = Shown() < last.time && !IsRightAgain(last);
  if (!known->isUntold) known = GoByDate(last, known->steady);
}

void MachineTime::StartAt(DateTime utc) {
  Shift() += utc - Shown();
  setenv(kShiftVariable, ToText(Shift()).c_str(), 1);
  known.reset();
}
