/*
 * Works out from the settings and a time alone which runs are open, and stores nothing. The
 * constructor picks the types meant for one game, deals them to lanes and fixes each one's first
 * day within its lane. After that the lanes are only read: At finds the round of each turn that
 * began last, and RunOf makes dates, id and data of it. Days count from a Monday, which keeps
 * lanes of whole weeks on their weekdays.
 */
#include "server/events/Calendar.h"

#include "server/SettingsFolder.h"

#include <algorithm>
#include <map>
#include <tuple>
#include <utility>

static const DateTime kFirstMonday(2000, 1, 3);
static constexpr int kFriday = 4;  // days after a Monday

// A length out of range is clamped, not refused. Weekday events get four days at most, so they end
// by Friday's midnight, when those of the weekend begin. The minimum of one day keeps a lane with
// turns from being 0 days long, since At divides by that length.
static int DaysOf(const Json& settings) {
  const int most = settings["weekdays"].Bool() ? kFriday : settings["weekend"].Bool() ? 7 : 56;
  return std::clamp(settings["days"].Int(3), 1, most);
}

EventRun EventRun::Of(const std::string& type, const Json& settings, DateTime start) {
  const DateTime end = start.AddDays(DaysOf(settings));
  return {.timestamp = static_cast<int>(start.unixSeconds() & INT32_MAX),
          .type = type,
          .name = settings["name"].Text(type),
          .start = start,
          .end = end,
          .expire = end + TimeSpan::FromHours(std::max(settings["grace_hours"].Int(), 0)),
          .unlockLevel = settings["unlock_level"].Int(),
          .data = settings["data"].IsObject() ? settings["data"] : Json::EmptyObject()};
}

// ---- the lanes ----

static bool Names(const Json& list, const Json& families, const std::string& game) {
  // The inner call gets no families, so a family named inside another is not followed.
  return std::ranges::any_of(list, [&](const Json& name) {
    return name.Text() == game || Names(families[name.Text()], {}, game);
  });
}

Calendar::Calendar(const Json& types, const Json& families, const std::string& game)
    : types_(types) {
  std::vector<std::string> names;
  for (const auto& [type, settings] : types.Members())
    if (Names(settings["games"], families, game) && !Names(settings["except"], families, game))
      names.push_back(type);
  // Turns and ties follow this order, whatever the order of the settings.
  std::ranges::sort(names);

  const auto takeWeekly = [&](std::string_view when, int firstDay) {
    Lane lane;
    // Each type takes a whole week, however short it is: three of the weekend start on days 4, 11
    // and 18 of a lane of 21.
    std::erase_if(names, [&](const std::string& type) {
      if (!types[type][when].Bool()) return false;
      lane.turns.push_back({type, lane.days + firstDay});
      lane.days += 7;
      return true;
    });
    return lane;
  };
  const Lane weekends = takeWeekly("weekend", kFriday), weekdays = takeWeekly("weekdays", 0);
  // Must come before the weekly lanes are added: Deal ends by renumbering the first days in all
  // lanes, which would pull those off their weekday.
  Deal(names);
  lanes_.insert(lanes_.end(), {weekends, weekdays});
  std::erase_if(lanes_, [](const Lane& lane) { return lane.turns.empty(); });
}

// The longest first, each to the lane that is shortest so far. Those of a group share a lane, and
// so never run at the same time. Those that greet share two lanes: who comes back after weeks finds
// every run new, and meets all their windows in a row.
void Calendar::Deal(const std::vector<std::string>& types) {
  constexpr size_t kTypesForFourLanes = 10;
  constexpr int kGreetingLanes = 2;
  struct Group {
    std::vector<std::string> types;
    int days = 0;
    bool greets = false, always = false;
  };
  std::map<std::string, Group> byName;
  for (const std::string& type : types) {
    Group& group = byName[types_[type]["group"].Text(type)];
    group.types.push_back(type);
    group.days += DaysOf(types_[type]);
    group.greets |= types_[type]["greets"].Bool();
    group.always |= types_[type]["always"].Bool();
  }
  std::vector<Group> groups;
  for (const auto& [name, group] : byName) groups.push_back(group);
  if (std::ranges::count(groups, true, &Group::greets) <= kGreetingLanes)
    for (Group& group : groups) group.greets = false;  // they cannot crowd anybody
  // Groups that greet go first, while the two lanes open to them are still empty.
  std::ranges::stable_sort(groups, std::greater(), [](const Group& group) {
    return std::tuple(group.greets, group.always, group.days);
  });

  lanes_.resize(types.size() < kTypesForFourLanes ? 3 : 4);
  for (const Group& group : groups) {
    const auto end = group.greets ? lanes_.begin() + kGreetingLanes : lanes_.end();
    // A closed lane is taken only if no open one is left. Groups of 7, 5, 4, 3 and 3 days fill
    // three lanes to 7, 8 and 7.
    Lane& lane = *std::min_element(lanes_.begin(), end, [](const Lane& a, const Lane& b) {
      return std::pair(a.closed, a.days) < std::pair(b.closed, b.days);
    });
    for (const std::string& type : group.types) lane.turns.push_back({type});
    lane.days += group.days;
    lane.closed = group.always;
  }
  for (Lane& lane : lanes_) Spread(lane);
}

// Others come between those of a group.
void Calendar::Spread(Lane& lane) const {
  const auto groupOf = [this](const Turn& turn) { return types_[turn.type]["group"].Text(); };
  std::map<std::string, int> sizes, placed;
  for (const Turn& turn : lane.turns) ++sizes[groupOf(turn)];
  std::map<std::string, double> places;  // by type: how far through the lane, from 0 to 1
  for (const Turn& turn : lane.turns) {
    const std::string group = groupOf(turn);
    // Two of a group stand at 0.25 and 0.75, three others at 0.17, 0.5 and 0.83, so they
    // alternate.
    places[turn.type] = (placed[group]++ + 0.5) / sizes[group];
  }
  std::ranges::stable_sort(lane.turns, {}, [&](const Turn& turn) { return places[turn.type]; });
  int day = 0;
  for (Turn& turn : lane.turns) turn.firstDay = std::exchange(day, day + DaysOf(types_[turn.type]));
}

// ---- the runs ----

// An id tells the first day and the type, so it stays true when a new type shifts the lanes.
static constexpr int kIdsADay = 50'000;
// The largest id, 42,948 * 50,000 + 49,999, still fits an int. Days repeat in ids after 42,949.
static constexpr int kDaysWithIds = INT32_MAX / kIdsADay;

static int IdOf(const std::string& type, int64_t day) {
  uint32_t digest = 0;
  for (const unsigned char letter : type) digest = digest * 31 + letter;
  return static_cast<int>(day % kDaysWithIds * kIdsADay + digest % kIdsADay);
}

EventRun Calendar::RunOf(const Lane& lane, const Turn& turn, int64_t round) const {
  const int64_t day = round * lane.days + turn.firstDay;
  EventRun run = EventRun::Of(turn.type, types_[turn.type], kFirstMonday.AddDays(day));
  run.id = IdOf(turn.type, day);
  if (const Json& turns = types_[turn.type]["in_turn"]; !turns.empty())
    Merge(run.data, turns[static_cast<size_t>(round) % turns.size()]);
  run.expire = std::min(run.expire, run.start.AddDays(lane.days));  // one of a type at a time
  return run;
}

std::vector<EventRun> Calendar::At(DateTime now) const {
  const int today = (now - kFirstMonday).days();
  std::vector<EventRun> runs;
  for (const Lane& lane : lanes_) {
    for (const Turn& turn : lane.turns) {
      if (today < turn.firstDay) continue;
      // With a lane of 20 days and a first day of 5, day 47 gives round 2, begun on day 45.
      // Earlier rounds need no look, as RunOf lets none outlast the start of the next.
      EventRun run = RunOf(lane, turn, (today - turn.firstDay) / lane.days);
      if (now < run.expire) runs.push_back(std::move(run));
    }
  }
  return runs;
}
