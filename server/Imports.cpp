// Players who sign in, by e-mail or with an Apple account, to go on with the progress they made on
// another device. The players of "players.json" can be found by their addresses, too, for trying it
// out. No mail leaves this machine: the codes are at /local/mails.
#include "engine/data/DateTime.h"
#include "server/GameServer.h"
#include "server/Players.h"

#include <optional>

namespace {

// A login without a code is confirmed.
const Table kLogins(
    "CREATE TABLE IF NOT EXISTS logins (user TEXT PRIMARY KEY, account TEXT, code TEXT)");
const Table kAccounts("CREATE TABLE IF NOT EXISTS accounts (account TEXT PRIMARY KEY, user TEXT)");

Json Success(std::string_view status) {
  return Json().Set("success", true).Set("status", status);
}
Json Refused() {
  return Json().Set("success", false);
}

// Who made progress under that account before.
std::optional<Json> EarlierPlayer(ServerCall& call, const std::string& account) {
  const auto known = call.database.Run(
      "SELECT users.id, record, updated FROM accounts JOIN users ON users.id = accounts.user"
      " WHERE account = ?",
      account);
  if (known.empty()) {
    const Json& player = call.server.Settings("players.json")[account];
    return player.IsNull() ? std::nullopt : std::optional(player);
  }
  if (known[0][0] == call.names[0]) return std::nullopt;
  Json player = Json::Parse(known[0][1]).value_or(Json());
  DateTime updated;
  FromText(known[0][2], updated);
  return player.Set("last_played", updated.unixSeconds());
}

Json Keep(ServerCall& call, const std::string& account) {
  call.database.Run("REPLACE INTO accounts VALUES (?, ?)", account, call.names[0]);
  return Success("new_user");
}

// What comes after a login that is confirmed.
Json Welcome(ServerCall& call, const std::string& account) {
  const auto earlier = EarlierPlayer(call, account);
  if (!earlier) return Keep(call, account);
  return Success("progression")
      .Set("progression", Json()
                              .Set("last_played", (*earlier)["last_played"])
                              .Set("level", (*earlier)["level"])
                              .Set("coins", (*earlier)["credits"])
                              .Set("golden_currency", (*earlier)["stars"]));
}

// The earlier player's record becomes that of the present one, who keeps who he is.
Json Import(ServerCall& call, const std::string& account) {
  const auto earlier = EarlierPlayer(call, account);
  const auto present = call.database.Run("SELECT record FROM users WHERE id = ?", call.names[0]);
  if (!earlier || present.empty()) return Refused();
  Json record = Json::Parse(present[0][0]).value_or(Json());
  for (const auto& [name, value] : earlier->Members())
    if (name != "id" && name != "support" && name != "last_played") record.Set(name, value);
  if (Contains(account, "@")) record.Set("email", account).Set("verified_email", "True");
  call.database.Run("UPDATE users SET record = ? WHERE id = ?", record, call.names[0]);
  Keep(call, account);
  return Success("imported")
      .Set("user", ForGame(record))
      .Set("old_support_id", (*earlier)["support"]);
}

const Route kLogin("POST", "/api/imports/*/login", [](ServerCall& call) {
  const auto user = call.database.Run("SELECT id FROM users WHERE id = ?", call.names[0]);
  const std::string email = ToLower(call.body["email"].Text());
  const std::string account = email.empty() ? call.body["apple_user_id"].Text() : email;
  if (user.empty() || account.empty()) return Refused();
  const std::string code =
      email.empty() ? "" : call.database.Run("SELECT abs(random()) % 90000 + 10000")[0][0];
  call.database.Run("REPLACE INTO logins VALUES (?, ?, ?)", call.names[0], account, code);
  return email.empty() ? Welcome(call, account) : Success("email_confirmation");
});

const Route kVerify("PUT", "/api/imports/*/verification", [](ServerCall& call) {
  const std::string email = ToLower(call.body["email"].Text());
  const auto expected = call.database.Run(
      "SELECT code FROM logins WHERE user = ? AND account = ? AND code = ? AND code != ''",
      call.names[0], email, call.body["code"].Text());
  if (expected.empty()) return Refused();
  call.database.Run("UPDATE logins SET code = '' WHERE user = ?", call.names[0]);
  return Welcome(call, email).Set("verified", true);
});

const Route kDecide("PUT", "/api/imports/*/login", [](ServerCall& call) {
  const auto login =
      call.database.Run("SELECT account FROM logins WHERE user = ? AND code = ''", call.names[0]);
  if (login.empty()) return Refused();
  return call.body["import"].Int() == 1 ? Import(call, login[0][0]) : Keep(call, login[0][0]);
});

const Route kLogout("DELETE", "/api/imports/*/login", [](ServerCall& call) {
  call.database.Run("DELETE FROM logins WHERE user = ?", call.names[0]);
  return Success("logout");
});

const Route kMails("GET", "/local/mails", [](ServerCall& call) {
  Json mails = Json::EmptyArray();
  for (const auto& row : call.database.Run("SELECT account, code FROM logins WHERE code != ''"))
    mails.Add(Json().Set("to", row[0]).Set("code", row[1]));
  return mails;
});

}  // namespace
