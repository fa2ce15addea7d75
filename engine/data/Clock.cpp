#include "engine/data/Clock.h"

#include "engine/data/MachineTime.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <mutex>
#include <optional>
#include <time.h>

namespace {

// CLOCK_BOOTTIME counts while the device sleeps, CLOCK_MONOTONIC does not.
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

struct Stopped {
  DateTime utc;
  TimeSpan steady;
};

struct ServerTime {
  DateTime utc;
  TimeSpan steady;  // when it was that time
  bool isBehind;    // by the time around which the device was switched off and on
};
constexpr std::string_view kBehind = "behind";

constexpr TimeSpan kNear = TimeSpan::FromTicks(3 * TimeSpan::kTicksPerSecond);

bool IsNear(TimeSpan difference) {
  return difference < kNear && -difference < kNear;
}

struct State {
  std::optional<Stopped> stopped;
  TimeSpan passed;       // by Advance and Shift, without what passed while stopped
  TimeSpan unnoticed;    // of that, by Shift
  TimeSpan deviceShift;  // by SetDeviceNow
  std::optional<TimeSpan> timeZone;
  std::optional<ServerTime> server;
  int boot = 0;

  TimeSpan steady() const { return (stopped ? stopped->steady : Ask(kSteady)) + passed; }
  DateTime device() const {
    return (stopped ? stopped->utc : MachineTime::now()) + passed + deviceShift;
  }
  DateTime utc() const { return server ? server->utc + (steady() - server->steady) : device(); }
};

std::mutex mutex;
constinit State state;

// The device was switched off and on since it was that time, there and by its own clock. The first
// time after an answer that clock is believed for a day, so nobody gains more by setting it.
void GoOnAfterReboot(DateTime utc, DateTime device, bool wasBehind) {
  const TimeSpan most = wasBehind ? TimeSpan() : TimeSpan::FromDays(1);
  const TimeSpan passed = std::clamp(state.device() - device, TimeSpan(), most);
  state.server = {utc + passed, state.steady(), true};
}

const TimeSpan kProgramStart = Ask(kSteady);

TimeSpan OffsetAt(DateTime utc) {
  {
    std::scoped_lock lock(mutex);
    if (state.timeZone) return *state.timeZone;
  }
  const time_t seconds = utc.unixSeconds();
  tm local{};
  localtime_r(&seconds, &local);
  return TimeSpan::FromTicks(local.tm_gmtoff * TimeSpan::kTicksPerSecond);
}

// The steady clock begins anew when the device is switched on.
std::string Boot() {
  const std::string ofMachine = MachineTime::Boot();
  std::scoped_lock lock(mutex);
  return Concat(ofMachine, ".", state.boot);
}

}  // namespace

DateTime Clock::utcNow() {
  std::scoped_lock lock(mutex);
  return state.utc();
}

DateTime Clock::localNow() {
  return ToLocal(utcNow());
}

DateTime Clock::today() {
  return localNow().date();
}

bool Clock::hasServerTime() {
  std::scoped_lock lock(mutex);
  return state.server && !state.server->isBehind;
}

bool Clock::mayBeBehind() {
  std::scoped_lock lock(mutex);
  return state.server && state.server->isBehind;
}

double Clock::realSeconds() {
  std::scoped_lock lock(mutex);
  return (state.steady() - state.unnoticed - kProgramStart).totalSeconds();
}

DateTime Clock::deviceNow() {
  std::scoped_lock lock(mutex);
  return state.device();
}

DateTime Clock::ToLocal(DateTime utc) {
  return utc + OffsetAt(utc);
}

DateTime Clock::ToUtc(DateTime local) {
  // The offset belongs to the UTC time looked for; one step nearer is right but for the hour in
  // which it changes.
  const DateTime near = local - OffsetAt(local);
  return local - OffsetAt(near);
}

// ---- the server's time ----

bool Clock::SetServerNow(DateTime utc) {
  std::scoped_lock lock(mutex);
  const DateTime known = state.utc();
  const bool isNear = IsNear(utc - known);
  if (isNear && state.server && !state.server->isBehind) return false;
  state.server = {isNear ? known : utc, state.steady(), false};
  return true;
}

std::string Clock::ServerTimeToKeep() {
  const std::string boot = Boot();
  std::scoped_lock lock(mutex);
  if (!state.server) return {};
  return Concat(boot, " ", state.utc().ticks(), " ", state.steady().ticks(), " ",
                state.server->isBehind ? kBehind : "right", " ", state.device().ticks());
}

void Clock::RecallServerTime(std::string_view kept) {
  const std::vector<std::string> parts = Split(kept, " ");
  int64_t utcTicks = 0, steadyTicks = 0, deviceTicks = 0;
  if (parts.size() != 5 || !FromText(parts[1], utcTicks) || !FromText(parts[2], steadyTicks) ||
      !FromText(parts[4], deviceTicks))
    return;
  const DateTime utc = DateTime::FromTicks(utcTicks);
  const bool sameBoot = parts[0] == Boot(), wasBehind = parts[3] == kBehind;
  std::scoped_lock lock(mutex);
  if (sameBoot)
    state.server = {utc, TimeSpan::FromTicks(steadyTicks), wasBehind};
  else
    GoOnAfterReboot(utc, DateTime::FromTicks(deviceTicks), wasBehind);
}

void Clock::GoOnFrom(DateTime lastSeen) {
  std::scoped_lock lock(mutex);
  GoOnAfterReboot(lastSeen, lastSeen, false);
}

// ---- for tests and the driver ----

void Clock::Advance(TimeSpan span) {
  std::scoped_lock lock(mutex);
  state.passed += span;
}

void Clock::Shift(TimeSpan span) {
  std::scoped_lock lock(mutex);
  state.passed += span;
  state.unnoticed += span;
}

void Clock::SetDeviceNow(DateTime utc) {
  std::scoped_lock lock(mutex);
  state.deviceShift += utc - state.device();
}

void Clock::SetBoot(int number) {
  std::scoped_lock lock(mutex);
  state.boot = number;
}

void Clock::Stop() {
  std::scoped_lock lock(mutex);
  if (!state.stopped) state.stopped = {MachineTime::now(), Ask(kSteady)};
}

bool Clock::stopped() {
  std::scoped_lock lock(mutex);
  return state.stopped.has_value();
}

void Clock::Go() {
  std::scoped_lock lock(mutex);
  if (!state.stopped) return;
  state.passed -= Ask(kSteady) - state.stopped->steady;
  state.stopped.reset();
}

void Clock::SetTimeZone(TimeSpan fromUtc) {
  std::scoped_lock lock(mutex);
  state.timeZone = fromUtc;
}

void Clock::Reset() {
  std::scoped_lock lock(mutex);
  state = {};
}
