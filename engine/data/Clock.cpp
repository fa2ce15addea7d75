#include "engine/data/Clock.h"

#include "engine/data/MachineTime.h"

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
};

struct State {
  std::optional<Stopped> stopped;
  TimeSpan passed;       // by Advance, without what passed while stopped
  TimeSpan deviceShift;  // by SetUtcNow
  std::optional<TimeSpan> timeZone;
  std::optional<ServerTime> server;

  TimeSpan steady() const { return (stopped ? stopped->steady : Ask(kSteady)) + passed; }
  DateTime utc() const {
    return (stopped ? stopped->utc : MachineTime::now()) + passed + deviceShift;
  }
};

std::mutex mutex;
constinit State state;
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

DateTime Clock::serverNow() {
  std::scoped_lock lock(mutex);
  if (!state.server) return state.utc();
  return state.server->utc + (state.steady() - state.server->steady);
}

bool Clock::hasServerTime() {
  std::scoped_lock lock(mutex);
  return state.server.has_value();
}

double Clock::realSeconds() {
  std::scoped_lock lock(mutex);
  return (state.steady() - kProgramStart).totalSeconds();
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

void Clock::SetServerNow(DateTime utc) {
  std::scoped_lock lock(mutex);
  state.server = {utc, state.steady()};
}

void Clock::Advance(TimeSpan span) {
  std::scoped_lock lock(mutex);
  state.passed += span;
}

void Clock::SetUtcNow(DateTime utc) {
  std::scoped_lock lock(mutex);
  state.deviceShift += utc - state.utc();
}

void Clock::Stop() {
  std::scoped_lock lock(mutex);
  if (!state.stopped) state.stopped = {MachineTime::now(), Ask(kSteady)};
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
