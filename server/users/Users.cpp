// The players. A game sends its record and its save, and gets back awards, notices, the knobs and
// the server's time; or first of all the save of another device that was faster.
#include "server/users/Users.h"

#include "engine/data/Cipher.h"
#include "engine/data/Lasting.h"
#include "server/Secrets.h"
#include "server/Tables.h"
#include "server/awards/Awards.h"
#include "server/knobs/Knobs.h"
#include "server/users/Newcomers.h"
#include "server/users/Saves.h"

#include <algorithm>
#include <cctype>
#include <map>

namespace {

const Tables kUsersTables(
    "users",
    // `turn` counts synchronisations: unlike the clock it never goes back.
    {"CREATE TABLE users (game TEXT, id TEXT, updated TEXT, turn INTEGER, record TEXT,"
     " PRIMARY KEY (game, id));"
     "CREATE INDEX users_by_turn ON users (turn);"
     "CREATE INDEX users_by_game ON users (game, turn);"
     // A player has as many devices as he signs in on.
     "CREATE TABLE devices (game TEXT, device TEXT, mark TEXT, player TEXT,"
     " signed_in TEXT DEFAULT 'null', PRIMARY KEY (game, device, mark));"
     "CREATE INDEX devices_by_player ON devices (game, player)",
     // A device is known by the digest of its secret. One that has told none yet, by its mark.
     "ALTER TABLE devices RENAME TO marked_devices;"
     "CREATE TABLE devices (game TEXT, device TEXT, player TEXT, PRIMARY KEY (game, device));"
     "REPLACE INTO devices SELECT game, mark, player FROM marked_devices WHERE mark != '';"
     "DROP TABLE marked_devices;"
     "CREATE INDEX devices_by_player ON devices (game, player)",
     "DELETE FROM devices WHERE device LIKE 'signed out %'"},
    7);

constexpr size_t kLongestRecord = 50'000;  // bytes, of what a game may have kept for a player
constexpr int kMostListed = 100;

// What somebody sets here goes out with every answer until the game tells that it has it, by its
// id.
constexpr std::string_view kOverrides = "override_user_data", kOverrideId = "override_id",
                           kOverrideNames = "override_names", kOverrideTaken = "override_taken";

using Joiner = void (*)(ServerCall&, Json&);
Lasting<std::multimap<std::string_view, Joiner>> Joins;

Json NewRecord(const std::string& id) {
  return Json()
      .Set("id", id)
      .Set("support", ToUpper(id.substr(0, 8)))
      .Set("hacker", false)
      .Set("troll", false)
      .Set("network_purchaser", "false");
}

// Ids are made of letters and digits. A seeded person's is not, nor the blank of all who have none
// yet: nobody can register as one of them.
bool IsIdOfPlayer(std::string_view id) {
  constexpr size_t kLongestId = 200;
  return id.size() <= kLongestId &&
         std::ranges::all_of(id, [](unsigned char c) { return std::isalnum(c) != 0; });
}

// From now on the device is the calling player, also when it registers anew.
void PlaysHere(ServerCall& call) {
  constexpr int kMostDevices = 50;
  const std::string device = Users::DeviceOf(call);
  if (device.empty()) return;
  call.database.Run("DELETE FROM devices WHERE game = ? AND device IN (?, ?)", call.game, device,
                    call.body["device_mark"].Text());
  call.database.Run("INSERT INTO devices VALUES (?, ?, ?)", call.game, device, call.player);
  call.database.KeepLatest(kMostDevices, "devices", call.game, call.player);
}

// The caller's record, or a new one: for a newcomer, for who was registered with a server whose
// data is gone, and for who asks to be forgotten. Null for who is not admitted.
Json RecordOfCaller(ServerCall& call) {
  constexpr size_t kLongestGame = 50;
  if (!IsIdOfPlayer(call.player) || call.game.size() > kLongestGame) return {};
  const Json record = Users::Find(call, call.player);
  if (record.IsNull() && !Newcomers::MayBegin(call)) return {};
  call.database.Run("INSERT OR IGNORE INTO users VALUES (?, ?, '', 0, 'null')", call.game,
                    call.player);
  PlaysHere(call);
  if (!record.IsNull() && !call.body["hard_reset"].Bool()) return record;
  Saves::Forget(call);
  return NewRecord(call.player);
}

bool IsSetHere(const Json& record, std::string_view name) {
  return record[kOverrides].Bool() && record[kOverrideNames].Has(name);
}

// Once there is a copy of the save, that holds what the player has. The record then brings only
// what the game has not just said itself, or what somebody has set here since.
Json News(ServerCall& call, const Json& record) {
  const Json& said = call.body["user"];
  Json news = Json::EmptyObject();
  for (const auto& [name, value] : record.Members())
    if (!said.Has(name) || IsSetHere(record, name)) news.Set(name, value);
  return news;
}

Json Answer(ServerCall& call, const Json& record, const Saves& saves) {
  return Json()
      .Set("meta", Json().Set("versions", Json().Set("knobs", "1")))
      .Set("user", Users::ForGame(saves.any() ? News(call, record) : record))
      .Set("data", Json().Set("knobs", KnobsInForce(call)));
}

Json Synchronise(ServerCall& call, Json record, const Saves& saves, Saves::Taken taken) {
  call.database.Run(
      "UPDATE users SET updated = ?, turn = (SELECT max(turn) + 1 FROM users)"
      " WHERE game = ? AND id = ?",
      call.now, call.game, call.player);
  if (record[kOverrides].Bool() && !record.Has(kOverrideId))
    record.Set(kOverrideId, call.database.NewId());
  Json answer = Answer(call, record, saves).Set("save_kept", taken == Saves::Taken::kYes);
  // When the game does not listen to the answer, nothing may get lost in it.
  const bool listens = !call.body["no_update"].Bool();
  if (listens && taken == Saves::Taken::kJoinFirst && saves.any())  // all else when he has joined
    return answer.Set("save", saves.ToJoin()).Set("user", Json().Set("id", call.player));
  if (listens) record.Remove("notices");
  Users::Write(call, call.player, record);
  for (const auto& [name, join] : Joins()) join(call, answer);
  return listens ? answer : Success().Set("save_kept", answer["save_kept"]);
}

// A device that registers again, after a new installation or a lost answer, is the same player.
const Route kCreate("POST", "/api/users", [](ServerCall& call) {
  const std::string device = Users::DeviceOf(call);
  const std::vector<std::string> known = call.database.Column(
      "SELECT player FROM devices WHERE game = ? AND device IN (?2, ?3) ORDER BY device != ?2",
      call.game, device, call.body["device_mark"].Text());
  call.player = known.empty() ? call.database.NewId() : known[0];
  const Json record = RecordOfCaller(call);
  if (record.IsNull()) return call.Refuse(503);
  return Synchronise(call, record, Saves(call), Saves::Taken::kJoinFirst);
});

const Route kUsersUpdate("PUT", "/api/users/{player}", [](ServerCall& call) {
  Json record = RecordOfCaller(call);
  if (record.IsNull()) return call.Refuse(503);
  Json sent = WithoutSecrets(call.body["user"]);
  const Json taken = sent[kOverrideTaken], id = record[kOverrideId];
  if (std::ranges::find(taken, id) != taken.end())
    for (const std::string_view mark : {kOverrides, kOverrideId, kOverrideNames})
      record.Remove(mark);
  Saves saves(call);
  const Saves::Taken saveTaken = saves.Take();
  const bool isBehind = Users::LevelOf(sent) < Users::LevelOf(record);  // to those who keep no save
  if (saveTaken == Saves::Taken::kYes || (saveTaken == Saves::Taken::kNo && !isBehind)) {
    Json merged = record;
    for (const auto& [name, value] : sent.Members())
      if (name != "id" && name != Users::kCopied && name != kOverrideTaken &&
          !IsSetHere(record, name))
        merged.Set(name, value);
    if (merged.Write().size() <= kLongestRecord) record = merged;
  }
  if (saveTaken == Saves::Taken::kYes) Awards::Received(record, call.body["awards_received"]);
  return Synchronise(call, record, saves, saveTaken);
});

// ---- for people and tests ----

const Route kShowUsers("GET", "/local/users", [](ServerCall& call) {
  Json users = Json::EmptyArray();
  for (const std::string& id :
       call.database.Column("SELECT id FROM users WHERE game = ? ORDER BY turn", call.game))
    users.Add(Users::Find(call, id));
  return users;
});

const Route kUsersShow("GET", "/local/users/{player}", [](ServerCall& call) {
  const Json record = Users::Find(call, call.player);
  return record.IsNull() ? call.Refuse(404) : record;
});

// The game takes the values over with its next synchronisation, also lower ones:
//   {"level": 12, "credits": 50}
//   {"awards": [{"kind": "credits", "amount": 100}]}
//   {"notices": [{"msg": "Welcome back!", "ack": "OK", "loc": false}]}
Json Change(ServerCall& call) {
  Json record = Users::Find(call, call.player);
  if (record.IsNull()) return call.Refuse(404);
  if (!call.body.IsObject()) return call.Refuse(400);
  for (const auto& [name, value] : call.body.Members()) {
    if (name == "id") continue;
    name == "awards" ? Awards::Give(call, record, value) : void(record.Set(name, value));
    if (name == "awards" || name == "notices") continue;
    record.Edit(kOverrideNames).Set(name, true);
    record.Set(kOverrides, call.body[kOverrides].Bool(true));
    record.Remove(kOverrideId);  // the next answer brings a new one
  }
  Users::Write(call, call.player, record);
  return Success();
}

const Route kChange("POST", "/local/users/{player}", Change);

// The same for the player who was heard from last, in whichever game.
const Route kChangeLast("POST", "/local/users", [](ServerCall& call) {
  const auto last = call.database.Run("SELECT game, id FROM users ORDER BY turn DESC LIMIT 1");
  if (last.empty()) return call.Refuse(404);
  call.game = last[0][0];
  call.player = last[0][1];
  return Change(call);
});

}  // namespace

Users::OnSync::OnSync(const char* name, Joiner join) {
  Joins().emplace(name, join);
}

Json Users::Find(ServerCall& call, const std::string& id) {
  const auto rows =
      call.database.Run("SELECT record FROM users WHERE game = ? AND id = ?", call.game, id);
  return rows.empty() ? Json() : Json::Parse(rows[0][0]).value_or(Json());
}

std::string Users::DeviceOf(const ServerCall& call) {
  const std::string secret = call.body["device_secret"].Text();
  return secret.empty() ? "" : Sha256(secret);
}

Json Users::Begin(ServerCall& call) {
  call.player = call.database.NewId();
  return RecordOfCaller(call);
}

int Users::LevelOf(const Json& record) {
  constexpr int kLastLevel = 1'000'000;  // no game takes a higher one
  const int level = record["level"].Int();
  return level >= 1 && level <= kLastLevel ? level : 0;
}

std::vector<std::string> Users::All(ServerCall& call) {
  return call.database.Column("SELECT id FROM users WHERE game = ? ORDER BY turn DESC LIMIT ?",
                              call.game, kMostListed);
}

bool Users::IsPlayed(ServerCall& call) {
  return !call.database.Run("SELECT 1 FROM users WHERE game = ? LIMIT 1", call.game).empty();
}

DateTime Users::LastHeard(ServerCall& call, const std::string& id) {
  DateTime time;
  for (const auto& row :
       call.database.Run("SELECT updated FROM users WHERE game = ? AND id = ?", call.game, id))
    FromText(row[0], time);
  return time;
}

void Users::Write(ServerCall& call, const std::string& id, const Json& record) {
  call.database.Run("UPDATE users SET record = ? WHERE game = ? AND id = ?", WithoutSecrets(record),
                    call.game, id);
}

Json Users::ForGame(const Json& record) {
  Json user = Json::EmptyObject();
  Json alphabet;
  for (const auto& [name, value] : record.Members()) {
    if (name == kOverrideNames || name == kCopied) continue;  // the server's own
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
