#include "app/timing/TrueTime.h"

#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <utility>

static constexpr std::string_view kKept = "server_time";
static constexpr int64_t kLatest = 7'258'118'400;  // the year 2200; no server means a later one
static constexpr double kPatience = 10;            // seconds

static double& start = PerWorld(0);

static void Keep() {
  Prefs::SetString(kKept, Clock::ServerTimeToKeep());
}

// With whatever is saved, so that little is missing should the device be switched off next. By
// itself it is nothing to save.
static void KeepAlong() {
  if (Settings::store().changed() && !Clock::ServerTimeToKeep().empty()) Keep();
}

// Until 1.0.0 the game had heard the server's time, too, as it had the player's id from there. But
// it kept only when it was last seen, by the device's clock, which may have been ahead.
static void RecallFromLastSeen() {
  DateTime lastSeen;
  const bool knewServer = !Trim(Prefs::GetString("player_id")).empty();
  if (knewServer && FromText(Prefs::GetString("last_seen_date"), lastSeen))
    Clock::GoOnFrom(std::min(lastSeen, Clock::deviceNow()));
  else
    Clock::BeginByDevice();
}

void TrueTime::Recall() {
  start = Clock::realSeconds();
  if (!Clock::RecallServerTime(Prefs::GetString(kKept))) RecallFromLastSeen();
  Settings::saving.Add(Action(KeepAlong));
}

void TrueTime::Hear(const Json& answer) {
  const Decimal seconds = answer["srv_time"].Decimal();
  if (seconds <= 0 || seconds >= kLatest) return;
  if (Clock::SetServerNow(DateTime::FromUnixMilliseconds((seconds * 1000).ToLong()))) Keep();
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
