#include "server/events/LiveEvents.h"

#include "engine/data/MachineTime.h"
#include "server/Secrets.h"
#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>
#include <map>

namespace {

// `event_runs` are all that have begun, by hand or by the calendar, as they were first handed out:
// no change of the settings touches them. `by_hand` says when, and 0 for those of the calendar.
// `event_cuts` are those ended before their time.
const Tables kLiveEventsTables(
    "events",
    {"CREATE TABLE event_runs (game TEXT, id INTEGER, timestamp INTEGER, type TEXT, name TEXT,"
     " start INTEGER, finish INTEGER, expire INTEGER, unlock_level INTEGER, data TEXT,"
     " by_hand INTEGER, PRIMARY KEY (game, id));"
     "CREATE TABLE event_cuts (game TEXT, run INTEGER, at INTEGER, PRIMARY KEY (game, run));"
     "CREATE TABLE event_calendar_stops (game TEXT PRIMARY KEY, at INTEGER);"
     "CREATE TABLE event_progress (game TEXT, run INTEGER, player TEXT, progress TEXT,"
     " PRIMARY KEY (game, run, player));"
     "CREATE INDEX event_progress_by_player ON event_progress (game, player, run);"
     "CREATE TABLE event_results_told (game TEXT, run INTEGER, player TEXT, at INTEGER,"
     " PRIMARY KEY (game, run, player))"},
    4);

std::map<std::string, LiveEvents::Rules::Steps>& AllRules() {
  static std::map<std::string, LiveEvents::Rules::Steps> rules;
  return rules;
}

LiveEvents::Rules::Steps RulesOf(const EventRun& run) {
  const auto found = AllRules().find(run.type);
  return found == AllRules().end() ? LiveEvents::Rules::Steps() : found->second;
}

int Whole(const std::string& text) {
  return Json(text).Int();
}

DateTime Time(const std::string& seconds) {
  return DateTime::FromUnixSeconds(Json(seconds).Long());
}

// ---- runs ----

// What a script starts or ends has done so a little earlier: games judge by their own clocks, which
// may lag.
constexpr int kSecondsAgo = 60;

Calendar CalendarOf(ServerCall& call) {
  return Calendar(call.Settings("events"), call.Settings("families"), call.game);
}

void Remember(ServerCall& call, const EventRun& run, int64_t byHand = 0) {
  call.database.Run("REPLACE INTO event_runs VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)", call.game,
                    run.id, run.timestamp, run.type, run.name, run.start.unixSeconds(),
                    run.end.unixSeconds(), run.expire.unixSeconds(), run.unlockLevel, run.data,
                    byHand);
}

void CutAt(EventRun& run, DateTime time) {
  run.end = std::min(run.end, time);
  run.expire = std::min(run.expire, time);
}

EventRun AsCut(ServerCall& call, EventRun run) {
  for (const auto& row :
       call.database.Run("SELECT at FROM event_cuts WHERE game = ? AND run = ?", call.game, run.id))
    CutAt(run, Time(row[0]));
  return run;
}

// In the order in which they began.
template <class... Values>
std::vector<EventRun> RunsWhere(ServerCall& call, std::string_view condition,
                                const Values&... values) {
  std::vector<EventRun> runs;
  for (const auto& row : call.database.Run(
           Concat("SELECT id, timestamp, type, name, start, finish, expire, unlock_level, data"
                  " FROM event_runs WHERE game = ? AND ",
                  condition, " ORDER BY rowid"),
           call.game, values...))
    runs.push_back({.id = Whole(row[0]),
                    .timestamp = Whole(row[1]),
                    .type = row[2],
                    .name = row[3],
                    .start = Time(row[4]),
                    .end = Time(row[5]),
                    .expire = Time(row[6]),
                    .unlockLevel = Whole(row[7]),
                    .data = Json::Parse(row[8]).value_or(Json::EmptyObject())});
  return runs;
}

// Of each type one run at a time. After a change of the settings the runs of before end first, so
// that there are never more at once than the calendar has.
void BeginWhatIsDue(ServerCall& call) {
  if (!call.database.Run("SELECT at FROM event_calendar_stops WHERE game = ?", call.game).empty())
    return;
  const std::vector<EventRun> planned = CalendarOf(call).At(call.now);
  const int64_t now = call.now.unixSeconds();
  size_t running = RunsWhere(call, "NOT by_hand AND start <= ? AND expire > ?", now, now).size();
  for (const EventRun& run : planned) {
    if (running >= planned.size()) return;
    const auto ofItsTime = RunsWhere(call, "type = ? AND start < ? AND expire > ?", run.type,
                                     run.expire.unixSeconds(), run.start.unixSeconds());
    // One that always runs comes late when the last one was made longer; others wait for their
    // turn.
    const bool always = call.Settings("events")[run.type]["always"].Bool();
    if (std::ranges::any_of(ofItsTime, [&](const EventRun& other) {
          return other.id == run.id || AsCut(call, other).expire > (always ? call.now : run.start);
        }))
      continue;
    Remember(call, run);
    ++running;
  }
}

// Once a call, before the runs are read.
struct UpToDate {
  explicit UpToDate(ServerCall& call) { BeginWhatIsDue(call); }
};

// Games keep a run that is no longer listed, so one that was cut short stays listed, as expired,
// for as long as it would have lasted. What was started by hand while the clock was ahead is not
// yet there, nor is what the calendar began then, if it has been stopped.
std::vector<EventRun> Listed(ServerCall& call) {
  call.Once<UpToDate>();
  const int64_t now = call.now.unixSeconds();
  std::vector<EventRun> listed = RunsWhere(
      call,
      "expire > ? AND (start <= ? OR by_hand BETWEEN 1 AND ?) AND (by_hand OR start <="
      " ifnull((SELECT at FROM event_calendar_stops s WHERE s.game = event_runs.game), ?))",
      now, now, now, now);
  for (EventRun& run : listed) run = AsCut(call, run);
  return listed;
}

// ---- results that wait ----

void NoteResultTold(ServerCall& call, const EventRun& run) {
  constexpr int kSecondsToCount = 60;
  if (RulesOf(run).hasResult && call.now >= run.end + TimeSpan::FromSeconds(kSecondsToCount))
    call.database.Run(
        "INSERT INTO event_results_told VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE"
        " SET at = excluded.at WHERE at > excluded.at",  // where the clock had been ahead
        call.game, run.id, call.player, call.now.unixSeconds());
}

// Until when an expired run is listed all the same.
std::optional<DateTime> ResultWaits(ServerCall& call, const EventRun& run) {
  constexpr int kDaysToCome = 30;
  const auto rows = [&](const char* query) {
    return call.database.Run(query, call.game, run.id, call.player);
  };
  if (!RulesOf(run).hasResult || run.expire > call.now || call.now > run.end.AddDays(kDaysToCome) ||
      rows("SELECT run FROM event_progress WHERE game = ? AND run = ? AND player = ?").empty() ||
      !call.database.Run("SELECT run FROM event_cuts WHERE game = ? AND run = ?", call.game, run.id)
           .empty())
    return {};
  const auto told =
      rows("SELECT at FROM event_results_told WHERE game = ? AND run = ? AND player = ?");
  const DateTime until = (told.empty() ? call.now : Time(told[0][0])).AddDays(1);
  return until > call.now ? std::optional(until) : std::nullopt;
}

// Games know one run of a type at a time: who comes while the next one runs hears for a minute how
// the last one went, or until he has taken that result, and then of the next.
void AddWaitingResults(ServerCall& call, std::vector<EventRun>& listed) {
  const DateTime ifJustTold = call.now.AddDays(1) - TimeSpan::FromMinutes(1);
  for (const auto& row :
       call.database.Run("SELECT run FROM event_progress WHERE game = ? AND player = ?", call.game,
                         call.player)) {
    std::optional<EventRun> run = LiveEvents::Find(call, row[0]);
    const auto until = run ? ResultWaits(call, *run) : std::nullopt;
    if (!until) continue;
    if (const auto other = std::ranges::find(listed, run->type, &EventRun::type);
        other != listed.end()) {
      if (other->end <= call.now || *until < ifJustTold) continue;
      if (LiveEvents::Progress(call, *run, call.player)["rewarded"].Bool()) continue;
      listed.erase(other);
    }
    run->expire = *until;
    listed.push_back(*std::move(run));
  }
}

// Without a type, all. Who took part in one that was over already still gets its result.
void EndRuns(ServerCall& call, const std::string& type = {}) {
  for (const EventRun& run : LiveEvents::Current(call)) {
    if (!type.empty() && run.type != type) continue;
    const bool hasResult = RulesOf(run).hasResult && run.end <= call.now;
    call.database.Run(hasResult ? "UPDATE event_runs SET expire = ?3 WHERE game = ?1 AND id = ?2"
                                : "REPLACE INTO event_cuts VALUES (?1, ?2, ?3)",
                      call.game, run.id, call.now.unixSeconds() - kSecondsAgo);
  }
}

Json Describe(ServerCall& call, const EventRun& run) {
  Json data = run.data;
  data.Set("progress", LiveEvents::Progress(call, run, call.player));
  if (const auto describe = RulesOf(run).describe) describe(call, run, data);
  const auto fromNow = [&](DateTime time) {
    return std::clamp<int64_t>(time.unixSeconds() - call.now.unixSeconds(), INT32_MIN, INT32_MAX);
  };
  return Json()
      .Set("id", run.id)
      .Set("type", run.type)
      .Set("name", run.name)
      .Set("start", fromNow(run.start))
      .Set("end", fromNow(run.end))
      .Set("expire", fromNow(run.expire))
      .Set("timestamp", run.timestamp)
      .Set("enable", true)
      .Set("in_expire_interval", call.now >= run.end)
      .Set("unlock_level", run.unlockLevel)
      .Set("data", data.Write());
}

// ---- for games ----

Json Feed(ServerCall& call) {
  Json events = Json::EmptyArray();
  std::vector<EventRun> listed = Listed(call);
  AddWaitingResults(call, listed);
  for (const EventRun& run : listed) {
    events.Add(Describe(call, run));
    NoteResultTold(call, run);
  }
  return Success().Set("game_events", events);
}

const Route kFeed("GET", "/api/game_events", Feed);

const Route kOne("GET", "/api/game_events/*", [](ServerCall& call) {
  const std::optional<EventRun> run = LiveEvents::Find(call, call.names[0]);
  return run ? Describe(call, *run).Set("success", true) : call.Refuse(404);
});

// A game may be late with its upload, or early: it gets its id with its first synchronisation.
// Neither is a fault worth a status.
const Route kUpload("PUT", "/api/game_events/*", [](ServerCall& call) {
  const std::optional<EventRun> run = LiveEvents::Find(call, call.names[0]);
  if (run && !call.outcome.IsNull()) return Describe(call, *run).Set("success", true);
  if (!run || (run->expire <= call.now && !ResultWaits(call, *run)) || !call.body.IsObject() ||
      Users::Find(call, call.player).IsNull())
    return call.Refuse();
  Json sent = WithoutSecrets(call.body);
  for (const char* ofClient : {"p", "v", "client_version", "user_id", "order_id"})
    sent.Remove(ofClient);
  Json progress = LiveEvents::Progress(call, *run, call.player);
  if (const auto upload = RulesOf(*run).upload)
    upload(call, *run, sent, progress);
  else
    for (const auto& [name, value] : sent.Members()) progress.Set(name, value);
  if (RulesOf(*run).hasResult) {
    if (call.now < run->end)
      progress.Remove("rewarded");  // a clock that was ahead had ended it
    else if (sent["rewarded"].Bool())
      progress.Set("rewarded", true);
  }
  constexpr size_t kLongestProgress = 100'000;  // bytes
  if (progress.Write().size() > kLongestProgress) return call.Refuse();
  LiveEvents::SetProgress(call, *run, call.player, progress);
  call.outcome = true;
  return Describe(call, *run).Set("success", true);
});

// ---- for scripts ----

const Route kLiveEventsShow("GET", "/local/events", Feed);

// Goes by the machine's time, so that no number comes again after a backup was put back: games
// remember which runs they have won.
int NextId(ServerCall& call) {
  const DateTime first(2020, 1, 1);
  const int last = Whole(call.database.Run("SELECT max(id) FROM event_runs WHERE by_hand")[0][0]);
  return std::max(last + 1, static_cast<int>((MachineTime::now() - first).totalSeconds()));
}

// {"type": "PiggyBank"}, and whatever of its settings shall differ. "start" and "end" are seconds
// from now. Other runs of that type end.
const Route kStart("POST", "/local/events", [](ServerCall& call) {
  const std::string type = call.body["type"].Text();
  if (type.empty()) return call.Refuse(400);
  Json settings = call.Settings("events")[type];
  if (!settings.IsObject()) settings = Json::EmptyObject();
  for (const auto& [name, value] : call.body.Members()) settings.Set(name, value);
  const auto after = [&](const char* key) {
    return call.now + TimeSpan::FromSeconds(call.body[key].Int(-kSecondsAgo));
  };
  EventRun run = EventRun::Of(type, settings, after("start"));
  if (call.body.Has("end")) {
    run.expire = after("end") + (run.expire - run.end);
    run.end = after("end");
  }
  EndRuns(call, type);
  run.id = NextId(call);
  // Two that begin in one second must differ all the same.
  run.timestamp = static_cast<int>((run.start.unixSeconds() + run.id) & INT32_MAX);
  Remember(call, run, call.now.unixSeconds());
  return Success().Set("id", run.id);
});

// {"end": 3600} lets the last run of that type end in so many seconds, {"days": 40} so long after
// its start. It stays the same run, with all that players have won and bought in it.
const Route kMoveEnd("PUT", "/local/events/*", [](ServerCall& call) {
  call.Once<UpToDate>();
  const std::vector<EventRun> runs =
      RunsWhere(call, "type = ? AND start <= ?", call.names[0], call.now.unixSeconds());
  if (runs.empty()) return call.Refuse(404);
  const EventRun& run = runs.back();
  DateTime end;
  if (call.body.Has("days"))
    end = run.start.AddDays(call.body["days"].Int());
  else if (const int seconds = call.body["end"].Int(-1); seconds >= 0)
    end = call.now + TimeSpan::FromSeconds(seconds);
  if (end <= run.start) return call.Refuse(400);
  call.database.Run("DELETE FROM event_cuts WHERE game = ? AND run = ?", call.game, run.id);
  if (end < run.end)
    call.database.Run("INSERT INTO event_cuts VALUES (?, ?, ?)", call.game, run.id,
                      end.unixSeconds());
  else
    call.database.Run("UPDATE event_runs SET finish = ?, expire = ? WHERE game = ? AND id = ?",
                      end.unixSeconds(), (end + (run.expire - run.end)).unixSeconds(), call.game,
                      run.id);
  return Success().Set("id", run.id).Set("end", ToText(end));
});

// {"running": false} ends all events, and none begins by itself until it is true again.
const Route kSwitch("POST", "/local/calendar", [](ServerCall& call) {
  if (!call.body.Has("running")) return call.Refuse(400);
  if (call.body["running"].Bool()) {
    call.database.Run("DELETE FROM event_calendar_stops WHERE game = ?", call.game);
    const std::vector<EventRun> current = LiveEvents::Current(call);
    for (const EventRun& run : CalendarOf(call).At(call.now))
      if (std::ranges::count(current, run.type, &EventRun::type) == 0)
        call.database.Run("DELETE FROM event_cuts WHERE game = ? AND run = ?", call.game, run.id);
  } else {
    EndRuns(call);
    call.database.Run("REPLACE INTO event_calendar_stops VALUES (?, ?)", call.game,
                      call.now.unixSeconds());
  }
  return Success();
});

// What is running, and what begins within eight weeks.
const Route kPlan("GET", "/local/calendar", [](ServerCall& call) {
  const Calendar calendar = CalendarOf(call);
  Json runs = Json::EmptyArray();
  const auto add = [&](const EventRun& run) {
    runs.Add(
        Json().Set("type", run.type).Set("start", ToText(run.start)).Set("end", ToText(run.end)));
  };
  std::ranges::for_each(LiveEvents::Current(call), add);
  for (int day = 1; day < 56; ++day) {
    const DateTime then = call.now.AddDays(day);
    for (const EventRun& run : calendar.At(then))
      if (run.start == then.date()) add(run);
  }
  return Success().Set("runs", runs);
});

}  // namespace

LiveEvents::Rules::Rules(const char* type, Steps steps) {
  AllRules()[type] = steps;
}

std::vector<EventRun> LiveEvents::Current(ServerCall& call) {
  std::vector<EventRun> runs = Listed(call);
  std::erase_if(runs, [&](const EventRun& run) { return run.expire <= call.now; });
  return runs;
}

std::optional<EventRun> LiveEvents::Find(ServerCall& call, std::string_view id) {
  call.Once<UpToDate>();
  const std::vector<EventRun> found = RunsWhere(call, "id = ?", Json(id).Int());
  return found.empty() ? std::nullopt : std::optional(AsCut(call, found[0]));
}

Json LiveEvents::Progress(ServerCall& call, const EventRun& run, const std::string& player) {
  const auto rows = call.database.Run(
      "SELECT progress FROM event_progress WHERE game = ? AND run = ? AND player = ?", call.game,
      run.id, player);
  const Json progress =
      rows.empty() ? run.data["progress"] : Json::Parse(rows[0][0]).value_or(Json());
  return progress.IsObject() ? progress : Json::EmptyObject();
}

void LiveEvents::SetProgress(ServerCall& call, const EventRun& run, const std::string& player,
                             const Json& progress) {
  call.database.Run("REPLACE INTO event_progress VALUES (?, ?, ?, ?)", call.game, run.id, player,
                    progress);
}
