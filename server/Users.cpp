// The players. A game sends its record and gets back the server's copy, which it takes over when
// the server is ahead, together with awards, notices, the knobs and the server's time.
#include "engine/data/Clock.h"
#include "server/GameServer.h"
#include "server/Players.h"

Json ForGame(const Json& record) {
  Json user = Json::EmptyObject();
  Json alphabet;
  for (const auto& [name, value] : record.Members()) {
    Json sent = value;
    int64_t number;
    if (const std::string text = value.Text(); name == "treasure_chest") {
      sent = Json::Parse(text).value_or(value);
    } else if (FromText(text, number) && ToText(number) == text) {
      sent = number;
    }
    (name.starts_with("ab_") ? alphabet : user).Set(name, sent);
  }
  if (!alphabet.IsNull()) user.Set("alphabet_progress", alphabet);
  return user;
}

namespace {

const Table kTable(
    "CREATE TABLE IF NOT EXISTS users (id TEXT PRIMARY KEY, device TEXT, updated TEXT,"
    " record TEXT, facts TEXT)");
const Table kByDevice("CREATE INDEX IF NOT EXISTS users_device ON users (device)");

// The key to the player's account at the social network: of no use here, and a harm if it got out.
constexpr std::string_view kSecret = "fb_access_token";

// Members of a record that go out once.
constexpr std::string_view kOnce[] = {"notices", "override_user_data"};

std::string NewId(Database& database) {
  return database.Run("SELECT lower(hex(randomblob(12)))")[0][0];
}

// An award goes out with every answer of its day: an answer may get lost, and the game knows by the
// id which awards it has already given.
constexpr int64_t kAwardSeconds = 24 * 60 * 60;

Json WithIds(Database& database, const Json& awards) {
  Json all = Json::EmptyArray();
  for (Json award : awards) {
    if (!award.Has("id")) award.Set("id", NewId(database));
    all.Add(award.Set("until", Clock::utcNow().unixSeconds() + kAwardSeconds));
  }
  return all;
}

bool DropOldAwards(Json& record) {
  Json left = Json::EmptyArray();
  for (const Json& award : record["awards"]) {
    if (award["until"].Long() > Clock::utcNow().unixSeconds()) left.Add(award);
  }
  if (left.size() == record["awards"].size()) return false;
  record.Set("awards", left);
  return true;
}

Json ReadRecord(Database& database, const std::string& id) {
  const auto rows = database.Run("SELECT record FROM users WHERE id = ?", id);
  return rows.empty() ? Json() : Json::Parse(rows[0][0]).value_or(Json());
}

void WriteRecord(Database& database, const std::string& id, const Json& record) {
  database.Run("UPDATE users SET record = ?, updated = ? WHERE id = ?", record, Clock::utcNow(),
               id);
}

Json NewRecord(const std::string& id) {
  return Json()
      .Set("id", id)
      .Set("support", ToUpper(id.substr(0, 8)))
      .Set("hacker", false)
      .Set("troll", false)
      .Set("network_purchaser", "false");
}

Json Answer(ServerCall& call, const std::string& id, Json record) {
  bool changed = DropOldAwards(record);
  // The game does not listen to this answer, so nothing may get lost in it.
  if (call.body["no_update"].Bool()) return Json().Set("success", true);
  Json answer = Json()
                    .Set("meta", Json().Set("versions", Json().Set("knobs", "1")))
                    .Set("user", ForGame(record))
                    .Set("data", Json().Set("knobs", call.server.Settings("knobs.json")))
                    .Set("srv_time", Clock::utcNow().unixSeconds());
  for (const std::string_view name : kOnce) changed |= record.Remove(name);
  if (changed) WriteRecord(call.database, id, record);
  return answer;
}

// What else a game tells about itself; later requests may leave parts out.
void KeepFacts(ServerCall& call, const std::string& id) {
  const auto rows = call.database.Run("SELECT facts FROM users WHERE id = ?", id);
  Json facts = Json::Parse(rows.at(0)[0]).value_or(Json());
  for (const char* name : {"bucket", "device_properties", "fb_auid"}) {
    if (call.body.Has(name)) facts.Set(name, call.body[name]);
  }
  call.database.Run("UPDATE users SET facts = ? WHERE id = ?", facts, id);
}

void AddUser(Database& database, const std::string& id, const std::string& device) {
  database.Run("INSERT INTO users VALUES (?, ?, ?, ?, '{}')", id, device, Clock::utcNow(),
               NewRecord(id));
}

// A device that registers again, after a new installation or a lost answer, is the same player.
const Route kCreate("POST", "/api/users", [](ServerCall& call) {
  const std::string device = call.body["device"].Text();
  const auto known =
      call.database.Run("SELECT id FROM users WHERE device = ? AND device != ''", device);
  const std::string id = known.empty() ? NewId(call.database) : known[0][0];
  if (known.empty()) AddUser(call.database, id, device);
  if (call.body["hard_reset"].Bool()) WriteRecord(call.database, id, NewRecord(id));
  KeepFacts(call, id);
  return Answer(call, id, ReadRecord(call.database, id));
});

const Route kUpdate("PUT", "/api/users/*", [](ServerCall& call) {
  const std::string id = call.names[0];
  Json record = ReadRecord(call.database, id);
  if (record.IsNull()) {  // registered with a server whose data is gone
    AddUser(call.database, id, call.body["device"].Text());
    record = NewRecord(id);
  }
  if (call.body["hard_reset"].Bool()) record = NewRecord(id);
  const Json& sent = call.body["user"];
  // An older state, from another device or a restored backup, must not push out a newer one.
  const bool serverIsAhead =
      record["override_user_data"].Bool() || record["level"].Int() > sent["level"].Int();
  if (!serverIsAhead) {
    for (const auto& [name, value] : sent.Members()) {
      if (name != "id" && name != kSecret) record.Set(name, value);
    }
  }
  WriteRecord(call.database, id, record);
  KeepFacts(call, id);
  return Answer(call, id, record);
});

// For people and tests: all records, and changes to all of them, such as
//   {"awards": [{"kind": "credits", "amount": 100}]}
//   {"notices": [{"msg": "Welcome back!", "ack": "OK", "loc": false}]}
//   {"level": 12, "override_user_data": true}
const Route kShow("GET", "/local/users", [](ServerCall& call) {
  Json users = Json::EmptyArray();
  for (const auto& row : call.database.Run("SELECT record FROM users ORDER BY updated")) {
    users.Add(Json::Parse(row[0]).value_or(Json()));
  }
  return users;
});

const Route kChange("POST", "/local/users", [](ServerCall& call) {
  for (const auto& row : call.database.Run("SELECT id FROM users")) {
    Json record = ReadRecord(call.database, row[0]);
    for (const auto& [name, value] : call.body.Members()) {
      record.Set(name, name == "awards" ? WithIds(call.database, value) : value);
    }
    WriteRecord(call.database, row[0], record);
  }
  return Json().Set("success", true);
});

}  // namespace
