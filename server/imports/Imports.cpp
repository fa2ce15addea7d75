// Players who sign in, by e-mail or with an Apple account, to go on with the progress they made on
// another device. The players of "players.json" can be found by their addresses, too, for trying it
// out. No mail leaves this machine: the codes are at /local/mails.
#include "server/Route.h"
#include "server/Tables.h"
#include "server/limits/Limits.h"
#include "server/users/Saves.h"
#include "server/users/Users.h"

namespace {

const Tables kImportsTables(
    "imports",
    {"CREATE TABLE IF NOT EXISTS logins (user TEXT PRIMARY KEY, account TEXT, code TEXT);"
     "CREATE TABLE IF NOT EXISTS accounts (account TEXT PRIMARY KEY, user TEXT)",
     // By game and by kind of account. A login without a code is confirmed.
     "DROP TABLE logins;"
     "CREATE TABLE logins (game TEXT, user TEXT, kind TEXT, name TEXT, code TEXT,"
     " PRIMARY KEY (game, user));"
     "ALTER TABLE accounts RENAME TO old_accounts;"
     "CREATE TABLE accounts (game TEXT, kind TEXT, name TEXT, user TEXT,"
     " PRIMARY KEY (game, kind, name));"
     "INSERT INTO accounts SELECT 'Lexomire', iif(account LIKE '%@%', 'email', 'apple'), account,"
     " user FROM old_accounts;"
     "DROP TABLE old_accounts;"
     "CREATE TABLE wrong_codes (address TEXT, time INTEGER)",
     "DROP TABLE wrong_codes",
     // How many codes in a row were right, since somebody guesses at the address.
     "ALTER TABLE logins ADD COLUMN right_codes INTEGER DEFAULT 0"});

constexpr std::string_view kEmail = "email", kApple = "apple";

// The same name under another kind is another account: each kind has a proof of its own.
struct Account {
  std::string kind, name;
};

Json ImportStatus(std::string_view status) {
  return Success().Set("status", status);
}

// Who made progress under that account before; null for nobody.
Json EarlierPlayer(ServerCall& call, const Account& account) {
  const auto known =
      call.database.Run("SELECT user FROM accounts WHERE game = ? AND kind = ? AND name = ?",
                        call.game, account.kind, account.name);
  if (known.empty())
    return account.kind == kEmail ? call.Settings("players")[account.name] : Json();
  const std::string& id = known[0][0];
  Json player = Users::Find(call, id);
  if (id == call.player || player.IsNull()) return {};
  return player.Set("last_played", Users::LastHeard(call, id).unixSeconds());
}

Json Keep(ServerCall& call, const Account& account) {
  call.database.Run("REPLACE INTO accounts VALUES (?, ?, ?, ?)", call.game, account.kind,
                    account.name, call.player);
  return ImportStatus("new_user");
}

void NoteLogin(ServerCall& call, const Account& account, std::string_view code,
               int rightCodes = 0) {
  call.database.Run("REPLACE INTO logins VALUES (?, ?, ?, ?, ?, ?)", call.game, call.player,
                    account.kind, account.name, code, rightCodes);
}

Json SendCode(ServerCall& call, const std::string& email, int rightCodes = 0) {
  NoteLogin(call, {std::string(kEmail), email},
            call.database.Run("SELECT abs(random() % 90000) + 10000")[0][0], rightCodes);
  return ImportStatus("email_confirmation");
}

bool HasAccount(ServerCall& call, const std::string& player) {
  return !call.database.Run("SELECT 1 FROM accounts WHERE game = ? AND user = ?", call.game, player)
              .empty();
}

// What comes after a login that is confirmed.
Json Welcome(ServerCall& call, const Account& account) {
  NoteLogin(call, account, "");
  const Json earlier = EarlierPlayer(call, account);
  if (earlier.IsNull()) return Keep(call, account);
  return ImportStatus("progression")
      .Set("progression", Json()
                              .Set("last_played", earlier["last_played"])
                              .Set("level", earlier["level"])
                              .Set("coins", earlier["credits"])
                              .Set("golden_currency", earlier["stars"]));
}

// The device is the earlier player from now on, with all that the subjects keep under his id. A
// test player has only a record, which becomes that of the present one.
Json Import(ServerCall& call, const Account& account) {
  Json earlier = EarlierPlayer(call, account);
  const Json present = Users::Find(call, call.player);
  if (Users::LevelOf(earlier) == 0 || present.IsNull()) return call.Refuse();  // no game takes it
  const bool played = earlier.Has("id");
  const Json& own = played ? earlier : present;
  Json record = earlier;
  record.Set("id", own["id"]).Set("support", own["support"]);
  record.Remove("last_played");
  if (account.kind == kEmail) record.Set("email", account.name).Set("verified_email", "True");
  // Who can sign in again later keeps what he has done and bought until now. Else what he has
  // bought comes along.
  const bool keepsPurchases = HasAccount(call, call.player);
  Saves left(call);
  if (keepsPurchases && call.body.Has("save")) left.Take(present, false);
  call.player = own["id"].Text();
  Users::Write(call, call.player, record);
  Keep(call, account);
  NoteLogin(call, account, "");
  // What he is still to be told or given comes with the next synchronisation.
  for (const char* later :
       {"awards", "notices", "override_user_data", "override_id", "override_names"})
    record.Remove(later);
  return ImportStatus("imported")
      .Set("user", Users::ForGame(record))
      .Set("old_support_id", earlier["support"])
      .Set("keeps_purchases", keepsPurchases)
      .Set("purchases_kept", keepsPurchases ? left.copy().Bought() : Json())
      .Set("save", played ? Saves(call).ToTakeOver() : Json());
}

const Route kLogin("POST", "/api/imports/{player}/login", [](ServerCall& call) {
  constexpr size_t kLongestAddress = 300;
  if (Users::Find(call, call.player).IsNull() ||
      call.body["email"].Text().size() + call.body["apple_user_id"].Text().size() > kLongestAddress)
    return call.Refuse();
  if (const std::string email = ToLower(call.body["email"].Text()); !email.empty())
    return SendCode(call, email);
  const std::string appleId = call.body["apple_user_id"].Text();
  return appleId.empty() ? call.Refuse() : Welcome(call, {std::string(kApple), appleId});
});

// Who guesses wrong is locked out himself, not the owner of the address. Many who guess together
// could get through, so from some wrong codes a day on the address takes two right ones in a row:
// the owner reads both, and nobody guesses ten digits. On his own device one is enough.
const Route kVerify("PUT", "/api/imports/{player}/verification", [](ServerCall& call) {
  constexpr std::string_view kGuess = "guess a code", kGuessTogether = "guess at an address";
  const std::string email = ToLower(call.body["email"].Text());
  const auto sent = call.database.Run(
      "SELECT code, right_codes FROM logins WHERE game = ? AND user = ? AND name = ? AND code != "
      "''",
      call.game, call.player, email);
  if (sent.empty() || !Limits::Allows(call, kGuess, call.player, email)) return call.Refuse();
  if (sent[0][0] != call.body["code"].Text()) {
    for (const std::string_view deed : {kGuess, kGuessTogether})
      Limits::Note(call, deed, call.player, email, 1, call.now);
    call.database.Run("UPDATE logins SET right_codes = 0 WHERE game = ? AND user = ?", call.game,
                      call.player);
    return call.Refuse();
  }
  const auto owner =
      call.database.Run("SELECT user FROM accounts WHERE game = ? AND kind = ? AND name = ?",
                        call.game, kEmail, email);
  const bool isOwner = !owner.empty() && owner[0][0] == call.player;
  if (!isOwner && sent[0][1] == "0" && !Limits::Allows(call, kGuessTogether, call.player, email))
    return SendCode(call, email, 1);
  return Welcome(call, {std::string(kEmail), email}).Set("verified", true);
});

const Route kDecide("PUT", "/api/imports/{player}/login", [](ServerCall& call) {
  const auto login =
      call.database.Run("SELECT kind, name FROM logins WHERE game = ? AND user = ? AND code = ''",
                        call.game, call.player);
  if (login.empty()) return call.Refuse();
  const Account account{login[0][0], login[0][1]};
  return call.body["import"].Int() == 1 ? Import(call, account) : Keep(call, account);
});

const Route kLogout("DELETE", "/api/imports/{player}/login", [](ServerCall& call) {
  call.database.Run("DELETE FROM logins WHERE game = ? AND user = ?", call.game, call.player);
  return ImportStatus("logout");
});

// One letter box for all games.
const Route kMails("GET", "/local/mails", [](ServerCall& call) {
  Json mails = Json::EmptyArray();
  for (const auto& row : call.database.Run("SELECT name, code FROM logins WHERE code != ''"))
    mails.Add(Json().Set("to", row[0]).Set("code", row[1]));
  return mails;
});

}  // namespace
