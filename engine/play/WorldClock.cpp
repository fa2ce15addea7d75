#include "engine/play/WorldClock.h"

#include "engine/data/Clock.h"
#include "engine/data/ClockSetting.h"
#include "engine/data/MachineTime.h"
#include "engine/net/Http.h"
#include "engine/play/KeptState.h"
#include "engine/play/Options.h"
#include "engine/scene/World.h"

#include <optional>

namespace {

// In milliseconds. Less than a restart takes, so the time is never earlier after one.
constexpr int64_t kWorthNoting = 50;
constexpr int64_t kWorthNotingUnasked = 10'000;
// Two clocks that are in step differ by the time between reading one and the other.
constexpr int64_t kInStep = 1000;
// A fast game stands still between its commands, and on a busy machine its frames don't make up for
// that. Any further behind, it would correct the server's time but not the device's, and again the
// other way when it has caught up.
constexpr int64_t kMostBehind = 2000;

constexpr KeptState kKept("clock", KeptState::Of::Device);

struct State {
  bool attached = false;
  bool knowsBoot = false;  // what is noted tells the machine's time since it was switched on
  ClockSetting setting, noted;
  TimeSpan deviceShift;
  std::optional<TimeSpan> zone;
  int boots = 0;
  TimeSpan setAtBoot;  // which the device shows only once it is on again
}& state = PerWorld();

// With all the time that has passed by now.
const ClockSetting& Setting() {
  return state.setting = state.setting.PassedTo(WorldClock::now());
}

void Note() {
  state.noted = Setting();
  Json kept = Json()
                  .Set("machine", MachineTime::ToKeep())
                  .Set("setting", ToText(state.noted))
                  .Set("device", ToText(state.deviceShift + state.setAtBoot));
  if (state.zone) kept.Set("zone", ToText(*state.zone));
  if (state.boots > 0) kept.Set("boots", state.boots);
  kKept.Write(kept);
}

void NoteIfFurther(int64_t milliseconds) {
  if (state.attached && Setting().ahead - state.noted.ahead > milliseconds) Note();
}

void MoveTo(DateTime utc) {
  const TimeSpan span = utc - WorldClock::now();
  span > TimeSpan() ? Clock::Advance(span) : Clock::Shift(span);
}

void AfterFrame() {
  NoteIfFurther(kWorthNotingUnasked);
}

// Any other server has a time of its own.
bool IsForLocalServer(const HttpRequest& request) {
  const std::string& server = Options::current().server;
  const bool local =
      server.starts_with("http://127.0.0.1:") || server.starts_with("http://localhost:");
  return state.attached && local &&
         request.url.starts_with(server.ends_with('/') ? server : server + "/");
}

void Tell(HttpRequest& request) {
  if (IsForLocalServer(request))
    request.headers.emplace_back(ClockSetting::kHeader, ToText(Setting()));
}

void Hear(const HttpRequest& request, const HttpAnswer& answer) {
  if (IsForLocalServer(request)) WorldClock::Follow(answer);
}

}  // namespace

void WorldClock::Attach() {
  if (std::exchange(state.attached, true)) return;
  const Json kept = kKept.Read();
  const std::string machine = kept["machine"].Text();
  MachineTime::GoOnFrom(machine);
  state.knowsBoot = machine.starts_with(MachineTime::Boot());
  FromText(kept["setting"].Text(), state.setting);
  FromText(kept["device"].Text(), state.deviceShift);
  if (TimeSpan zone; FromText(kept["zone"].Text(), zone)) state.zone = zone;
  Clock::SetBoot(state.boots = kept["boots"].Int());
  state.noted = state.setting;
  Http::Watch({Tell, Hear});
  World::flush.Add(AfterFrame);
}

void WorldClock::Start() {
  Attach();
  if (state.zone) Clock::SetTimeZone(*state.zone);
  const std::optional<DateTime> named = Options::current().clock;
  if (named) {
    state.setting = state.setting.SetTo(*named);
    state.deviceShift = {};
  }
  const DateTime now = state.setting.now();
  Clock::Shift(now - Clock::deviceNow());
  Clock::SetDeviceNow(now + state.deviceShift);
  if (named || !state.knowsBoot) Note();
}

DateTime WorldClock::now() {
  return Clock::deviceNow() - state.deviceShift;
}

void WorldClock::Pass(TimeSpan span) {
  Attach();
  Clock::Advance(span);
  Note();
}

void WorldClock::Set(DateTime utc) {
  Attach();
  state.setting = state.setting.SetTo(utc);
  MoveTo(utc);
  Note();
}

void WorldClock::ShiftDevice(TimeSpan span) {
  Attach();
  const DateTime before = Clock::deviceNow(), after = before + span;  // the calendar has ends
  Clock::SetDeviceNow(after);
  state.deviceShift += after - before;
  Note();
}

void WorldClock::SetZone(TimeSpan fromUtc) {
  Attach();
  state.zone = fromUtc;
  Clock::SetTimeZone(fromUtc);
  Note();
}

void WorldClock::SwitchOffAndOn(TimeSpan set) {
  Attach();
  ++state.boots;
  state.setAtBoot += set;
  Note();
}

void WorldClock::Remember() {
  NoteIfFurther(kWorthNoting);
}

void WorldClock::Follow(const HttpAnswer& answer) {
  ClockSetting heard;
  if (!state.attached || !FromText(answer.Header(ClockSetting::kHeader), heard)) return;
  const ClockSetting own = Setting();
  const bool isFurther = heard > ClockSetting{own.setAt, own.ahead + kInStep};
  if (isFurther) state.setting = heard;
  if (!isFurther && (own.now() - WorldClock::now()).totalMilliseconds() <= kMostBehind) return;
  MoveTo(state.setting.now());
  Note();
}
