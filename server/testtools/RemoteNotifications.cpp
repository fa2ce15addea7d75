// A tester asks for a notification from the server, by player id or by support id. This server has
// no way to a device but its answers, so the notification comes as a notice with the next one.
#include "server/users/Users.h"

#include <algorithm>

namespace {

std::string PlayerOf(ServerCall& call) {
  if (!call.body.Has("support")) return call.body["user_id"].Text();
  const auto rows = call.database.Run(
      "SELECT id FROM users WHERE game = ? AND json_extract(record, '$.support') = ?", call.game,
      call.body["support"].Text());
  return rows.empty() ? "" : rows[0][0];
}

const Route kNotify("POST", "/api/hacks/remote_notifications", [](ServerCall& call) {
  const std::string access = call.Settings("testtools")["accessValue"].Text();
  if (access.empty() || call.body["valid"].Text() != access) return call.Refuse(403);
  const std::string player = PlayerOf(call);
  Json record = Users::Find(call, player);
  if (record.IsNull()) return call.Refuse(404);

  const Json notice = Json().Set("msg", "Test notification").Set("ack", "OK").Set("loc", false);
  Json notices = record.Has("notices") ? record["notices"] : Json::EmptyArray();
  if (std::find(notices.begin(), notices.end(), notice) == notices.end()) notices.Add(notice);
  Users::Write(call, player, record.Set("notices", notices));
  return Success();
});

}  // namespace
