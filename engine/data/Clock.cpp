#include "engine/data/Clock.h"

#include "engine/data/Json.h"
#include "engine/data/MachineTime.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <mutex>
#include <optional>
#include <time.h>

namespace {

struct Stopped {
  DateTime utc;
  TimeSpan steady;
};

// What the server has told, and what has been made of it since.
struct ServerTime {
  DateTime utc;
  TimeSpan steady;         // when it was that time
  bool isDevices = false;  // no server has told any yet
  bool isGuess = false;
  TimeSpan believed;      // of the device's clock, since the last answer
  DateTime doubtedUntil;  // because an answer has found that clock ahead
  // The last guess, until an answer came, and how far it was behind by then.
  DateTime guessedFrom, guessedUntil;
  TimeSpan behind;
};

template <class Time, class Do>
void ForEachKept(Time& time, Do&& each) {
  each("utc", time.utc);
  each("steady", time.steady);
  each("is_guess", time.isGuess);
  each("believed", time.believed);
  each("doubted_until", time.doubtedUntil);
  each("guessed_from", time.guessedFrom);
  each("guessed_until", time.guessedUntil);
  each("behind", time.behind);
}

// Of the device's clock, from one answer to the next.
constexpr TimeSpan kMostBelieved = TimeSpan::FromTicks(86'400 * TimeSpan::kTicksPerSecond);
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

  TimeSpan steady() const { return (stopped ? stopped->steady : MachineTime::steady()) + passed; }
  DateTime device() const {
    return (stopped ? stopped->utc : MachineTime::now()) + passed + deviceShift;
  }
  DateTime utc() const { return server ? server->utc + (steady() - server->steady) : device(); }
};

std::mutex mutex;
constinit State state;

// The device was switched off and on since it was that time, there and by its own clock.
void GoOnAfterReboot(ServerTime last, DateTime device) {
  const TimeSpan most = last.utc < last.doubtedUntil ? TimeSpan() : kMostBelieved - last.believed;
  const TimeSpan passed = std::min(std::max(state.device() - device, TimeSpan()), most);
  last.utc += passed;
  last.believed += passed;
  last.steady = state.steady();
  last.isGuess = true;
  last.guessedFrom = last.utc;
  state.server = last;
}

// A clock that runs a little fast, or is set right, gives nobody anything.
void JudgeGuess(ServerTime& guess, DateTime guessed, DateTime answer) {
  const TimeSpan much = TimeSpan::FromMinutes(5);
  if (guessed - answer > much) guess.doubtedUntil = answer.AddDays(30);
  guess.guessedUntil = guessed;
  guess.behind = answer - guessed;
}

const TimeSpan kProgramStart = MachineTime::steady();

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
  return state.server && !state.server->isGuess && !state.server->isDevices;
}

bool Clock::isGuess() {
  std::scoped_lock lock(mutex);
  return state.server && state.server->isGuess;
}

// What was put right lies beyond the guess. Where it might not, it would move again each time.
DateTime Clock::PutRight(DateTime noted) {
  std::scoped_lock lock(mutex);
  if (!state.server) return noted;
  const ServerTime& last = *state.server;
  const bool wasGuessed = noted > last.guessedFrom && noted <= last.guessedUntil;
  const bool liesBeyond = last.behind > last.guessedUntil - last.guessedFrom;
  return wasGuessed && liesBeyond ? noted + last.behind : noted;
}

double Clock::realSeconds() {
  std::scoped_lock lock(mutex);
  return (state.steady() - state.unnoticed - kProgramStart).totalSeconds();
}

DateTime Clock::deviceNow() {
  std::scoped_lock lock(mutex);
  return state.device();
}

std::string Clock::Moment() {
  const std::string boot = Boot();
  std::scoped_lock lock(mutex);
  return Json()
      .Add(boot)
      .Add(ToText(state.steady()))
      .Add(ToText(state.device()))
      .Add(ToText(state.utc()))
      .Write();
}

TimeSpan Clock::Since(const std::string& moment) {
  const Json kept = Json::Parse(moment).value_or(Json());
  const std::string boot = Boot();
  std::scoped_lock lock(mutex);
  TimeSpan steady = state.steady();
  DateTime device = state.device(), utc = state.utc();
  FromText(kept[size_t{1}].Text(), steady);
  FromText(kept[size_t{2}].Text(), device);
  FromText(kept[size_t{3}].Text(), utc);
  if (kept[size_t{0}].Text() == boot) return state.steady() - steady;
  const TimeSpan passed = state.device() - device;
  const TimeSpan most = state.utc() - utc + kMostBelieved;  // so far ahead a guess can be
  return passed > TimeSpan() && passed < most ? passed : TimeSpan();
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

bool Clock::SetServerNow(DateTime utc, TimeSpan underWay) {
  std::scoped_lock lock(mutex);
  const DateTime known = state.utc();
  utc = std::clamp(known, utc, utc + underWay);
  const bool isNear = IsNear(utc - known);
  if (isNear && state.server && !state.server->isGuess && !state.server->isDevices) return false;
  ServerTime told = state.server.value_or(ServerTime());
  if (told.isGuess) JudgeGuess(told, known, utc);
  told.utc = isNear ? known : utc;
  told.steady = state.steady();
  told.isGuess = told.isDevices = false;
  told.believed = {};
  state.server = told;
  return true;
}

std::string Clock::ServerTimeToKeep() {
  const std::string boot = Boot();
  std::scoped_lock lock(mutex);
  if (!state.server) return {};
  ServerTime now = *state.server;
  now.utc = state.utc();
  now.steady = state.steady();
  Json kept = Json().Set("boot", boot).Set("device", ToText(state.device()));
  ForEachKept(now, [&](const char* name, const auto& value) { kept.Set(name, ToText(value)); });
  if (now.isDevices) kept.Set("is_devices", true);
  return kept.Write();
}

bool Clock::RecallServerTime(const std::string& text) {
  const Json kept = Json::Parse(text).value_or(Json());
  ServerTime last;
  DateTime device;
  bool isWhole = FromText(kept["device"].Text(), device);
  ForEachKept(last, [&](const char* name, auto& value) {
    isWhole = FromText(kept[name].Text(), value) && isWhole;
  });
  if (!isWhole) return false;
  last.isDevices = kept["is_devices"].Bool();
  const bool sameBoot = kept["boot"].Text() == Boot();
  std::scoped_lock lock(mutex);
  sameBoot ? void(state.server = last) : GoOnAfterReboot(last, device);
  return true;
}

void Clock::BeginByDevice() {
  std::scoped_lock lock(mutex);
  state.server = {.utc = state.device(), .steady = state.steady(), .isDevices = true};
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
  if (!state.stopped) state.stopped = {MachineTime::now(), MachineTime::steady()};
}

bool Clock::stopped() {
  std::scoped_lock lock(mutex);
  return state.stopped.has_value();
}

void Clock::Go() {
  std::scoped_lock lock(mutex);
  if (!state.stopped) return;
  state.passed -= MachineTime::steady() - state.stopped->steady;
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
