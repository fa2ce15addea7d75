// The schedule of the limited-time bundles, which games get among their knobs. It repeats for ever
// by the "bundles" settings, unless somebody has set a "sch" by hand.

#include "server/users/Users.h"

namespace {

// From the period before this one, in which a device to the west may still be, to a month ahead.
Json Schedule(const Json& plan, DateTime now) {
  DateTime first;
  const int every = plan["every_days"].Int();
  if (every < 1 || !FromText(plan["first"].Text(), first)) return {};
  Json schedule = Json::EmptyArray();
  DateTime start = first.AddDays(((now - first).days() / every - 1) * every);
  for (; start < now.AddDays(30); start = start.AddDays(every))
    schedule.Add(Json().Set("d", start.Format("MM/dd/yyyy")).Set("du", plan["days"].Text()));
  return schedule;
}

const Users::OnSync kSchedule("bundles", [](ServerCall& call, Json& answer) {
  const Json schedule = Schedule(call.Settings("bundles"), call.now);
  if (schedule.IsNull()) return;
  for (const char* version : {"lt_sb", "lt_sb_v2"}) {
    Json& knobs = answer.Edit("data").Edit("knobs").Edit("word_gameplay").Edit(version);
    if ((knobs.IsNull() || knobs.IsObject()) && !knobs.Has("sch")) knobs.Set("sch", schedule);
  }
});

}  // namespace
