#include "app/timing/TrueTime.h"

#include "app/player/CKeystash.h"
#include "engine/data/Clock.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"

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

// {key: [the time noted, the device's, the last one that was known]}
static constexpr std::string_view kGuessed = "noted_by_device_clock";

static DateTime After(DateTime last, DateTime time) {
  return std::max(time, last + TimeSpan::FromSeconds(1));
}

static void PutNotedRight() {
  const Json guessed = Prefs::GetJson(kGuessed);
  if (guessed.empty()) return;
  for (const auto& [key, noted] : guessed.Members()) {
    DateTime then = Clock::deviceNow(), last;
    FromText(noted[size_t{1}].Text(), then);
    FromText(noted[size_t{2}].Text(), last);
    const TimeSpan since = std::max(Clock::deviceNow() - then, TimeSpan());
    if (noted[size_t{0}] == Json(CKeystash::GetString(key)))  // else it is another device's
      CKeystash::SetTime(key, After(last, Clock::utcNow() - since));
  }
  Prefs::DeleteKey(kGuessed);
  ServerHandler::SendSoon();  // it has the guess
}

void TrueTime::Hear(const Json& answer) {
  const Decimal seconds = answer["srv_time"].Decimal();
  if (seconds <= 0 || seconds >= kLatest) return;
  if (!Clock::SetServerNow(DateTime::FromUnixMilliseconds((seconds * 1000).ToLong()))) return;
  Keep();
  PutNotedRight();
}

void TrueTime::NoteNow(std::string_view key) {
  const Json last(CKeystash::GetString(key)), guessed = Prefs::GetJson(kGuessed)[key];
  CKeystash::SetTime(key, After(CKeystash::GetTime(key), Clock::utcNow()));
  if (Clock::hasServerTime()) return;
  const Json noted = Json()
                         .Add(CKeystash::GetString(key))
                         .Add(ToText(Clock::deviceNow()))
                         .Add(guessed[size_t{0}] == last ? guessed[size_t{2}] : last);
  Prefs::SetJson(kGuessed, Prefs::GetJson(kGuessed).Set(key, noted));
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
