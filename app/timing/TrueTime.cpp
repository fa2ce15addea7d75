#include "app/timing/TrueTime.h"

#include "app/player/CKeystash.h"
#include "engine/data/Clock.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"

#include <algorithm>
#include <optional>
#include <utility>

static constexpr std::string_view kKept = "server_time";
static constexpr int64_t kLatest = 7'258'118'400;  // the year 2200; no server means a later one
static constexpr double kPatience = 10;            // seconds
static constexpr TimeSpan kLongestUnderWay = TimeSpan::FromTicks(60 * TimeSpan::kTicksPerSecond);

static double& start = PerWorld(0);

static void Keep() {
  Prefs::SetString(kKept, Clock::ServerTimeToKeep());
}

// With whatever is saved, so that little is missing should the device be switched off next. By
// itself it is nothing to save.
static void KeepAlong() {
  if (Settings::store().changed() && !Clock::ServerTimeToKeep().empty()) Keep();
}

void TrueTime::Recall() {
  start = Clock::realSeconds();
  if (!Clock::RecallServerTime(Prefs::GetString(kKept))) Clock::BeginByDevice();
  Settings::saving.Add(Action(KeepAlong));
}

// {key: [the time noted, the moment]}
static constexpr std::string_view kUntimed = "noted_by_device_clock";

static void PutNotedRight() {
  const Json untimed = Prefs::GetJson(kUntimed);
  if (untimed.empty()) return;
  for (const auto& [key, noted] : untimed.Members()) {
    const DateTime then = Clock::utcNow() - Clock::Since(noted[size_t{1}].Text());
    if (noted[size_t{0}] == Json(CKeystash::GetString(key)))  // else it is another device's
      CKeystash::SetTime(key, std::max(then, CKeystash::GetTime(key)));
  }
  Prefs::DeleteKey(kUntimed);
  ServerHandler::SendSoon();
}

static std::optional<DateTime> ToldBy(const Json& answer) {
  const Decimal seconds = answer["srv_time"].Decimal();
  if (seconds <= 0 || seconds >= kLatest) return {};
  return DateTime::FromUnixMilliseconds((seconds * 1000).ToLong());
}

void TrueTime::Hear(const Json& answer, TimeSpan underWay) {
  const std::optional<DateTime> told = ToldBy(answer);
  if (!told || underWay > kLongestUnderWay || !Clock::SetServerNow(*told, underWay)) return;
  Keep();
  PutNotedRight();
}

DateTime TrueTime::Of(const Json& answer) {
  return ToldBy(answer).value_or(Clock::utcNow());
}

// What nobody can time yet comes right after the last one, so that no wrong clock holds against
// what is noted elsewhere.
void TrueTime::NoteNow(std::string_view key) {
  const DateTime next = CKeystash::GetTime(key) + TimeSpan::FromSeconds(1);
  const bool isTimed = Clock::hasServerTime();
  CKeystash::SetTime(key, isTimed ? std::max(Clock::utcNow(), next) : next);
  if (isTimed) return;
  const Json noted = Json().Add(CKeystash::GetString(key)).Add(Clock::Moment());
  Prefs::SetJson(kUntimed, Prefs::GetJson(kUntimed).Set(key, noted));
}

bool TrueTime::IsKnown() {
  return Clock::hasServerTime() || Http::offline() || Clock::realSeconds() > start + kPatience;
}

bool TrueTime::IsCertain() {
  return IsKnown() && !Clock::isGuess();
}

bool TrueTime::MendKept(DateTime& kept) {
  if (!IsCertain()) return false;
  const DateTime noted = std::exchange(kept, Clock::PutRight(kept));
  return MendKept(kept, DateTimeCheat::UtcNow()) || kept != noted;
}

bool TrueTime::MendKept(DateTime& kept, DateTime latest) {
  if (kept <= latest || !IsCertain()) return false;
  kept = latest;
  return true;
}
