/*
 * Lays the values set through the POST route over the shipped "knobs" settings, anew for each
 * request. KnobsInForce first has KeepGroups put back, empty, the groups that the game has had
 * before, then applies the stored rows. The POST route only writes rows, so a change shows when
 * KnobsInForce next runs.
 */
#include "server/knobs/Knobs.h"

#include "server/Route.h"
#include "server/Tables.h"

#include <set>

// A game keeps a group that it is not sent, so one that has been taken out is sent empty.
static void KeepGroups(ServerCall& call, Json& knobs) {
  std::set<std::string> known;
  for (const auto& row :
       call.database.Run("SELECT knob_group FROM knob_groups WHERE game = ?", call.game)) {
    known.insert(row[0]);
    if (!knobs.Has(row[0])) knobs.Set(row[0], Json::EmptyObject());
  }
  // The rows of the knobs table are not laid over yet, so a group that exists only there is not
  // noted here.
  for (const auto& [group, values] : knobs.Members())
    if (!known.contains(group))
      call.database.Run("INSERT INTO knob_groups VALUES (?, ?)", call.game, group);
}

Json KnobsInForce(ServerCall& call) {
  Json knobs = call.Settings("knobs");
  KeepGroups(call, knobs);
  for (const auto& row : call.database.Run(
           "SELECT knob_group, key, value FROM knobs WHERE game = ? ORDER BY rowid", call.game)) {
    // This comes before the look at the value, so a group known only from such rows is still sent,
    // empty, once its values are null.
    if (!knobs[row[0]].IsObject()) knobs.Set(row[0], Json::EmptyObject());
    const Json value = Json::Parse(row[2]).value_or(Json());
    if (!value.IsNull()) knobs.Edit(row[0]).Set(row[1], value);
  }
  return knobs;
}

namespace {

const Tables kTables("knobs",
                     {"CREATE TABLE knobs (game TEXT, knob_group TEXT, key TEXT, value TEXT,"
                      " PRIMARY KEY (game, knob_group, key));"
                      "CREATE TABLE knob_groups (game TEXT, knob_group TEXT,"
                      " PRIMARY KEY (game, knob_group))"},
                     2);

const Route kShowKnobs("GET", "/local/knobs", KnobsInForce);

// {"word_gameplay": {"hint_cost": 50}}; null brings back the shipped value.
const Route kSetKnobs("POST", "/local/knobs", [](ServerCall& call) {
  if (call.body.Members().empty()) return call.Refuse(400);
  // All groups are checked before the first is written, so a refused body changes nothing.
  for (const auto& [group, knobs] : call.body.Members())
    if (!knobs.IsObject()) return call.Refuse(400);
  for (const auto& [group, knobs] : call.body.Members()) {
    for (const auto& [key, value] : knobs.Members())
      call.database.Run("REPLACE INTO knobs VALUES (?, ?, ?, ?)", call.game, group, key, value);
  }
  return Success();
});

}  // namespace
