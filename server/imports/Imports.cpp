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
    {"CREATE TABLE accounts (game TEXT, kind TEXT, name TEXT, user TEXT, before TEXT DEFAULT '',"
     " coins TEXT DEFAULT '', PRIMARY KEY (game, kind, name));"
     "CREATE INDEX accounts_by_user ON accounts (game, user)",
     // One at a time on a device. `offered`: the game that he may go on with there, instead of that
     // player's. `right_codes`: how many in a row were right, since somebody guesses at the
     // address. A login without a code is confirmed.
     "DROP TABLE IF EXISTS logins;"
     "CREATE TABLE logins (game TEXT, device TEXT, player TEXT, offered TEXT, kind TEXT, name TEXT,"
     " code TEXT, right_codes INTEGER, at INTEGER, PRIMARY KEY (game, device));"
     "ALTER TABLE accounts DROP COLUMN before;"
     "ALTER TABLE accounts DROP COLUMN coins"},
    9);

constexpr std::string_view kEmail = "email", kApple = "apple";

// The same name under another kind is another account: each kind has a proof of its own.
struct Account {
  std::string kind, name;

  std::string Text() const { return Concat(kind, " ", name); }
};

Json ImportStatus(std::string_view status) {
  return Success().Set("status", status);
}

// To whose game it leads; empty for nobody's.
std::string PlayerOf(ServerCall& call, const Account& account) {
  const std::vector<std::string> known =
      call.database.Column("SELECT user FROM accounts WHERE game = ? AND kind = ? AND name = ?",
                           call.game, account.kind, account.name);
  return known.empty() ? "" : known[0];
}

// With which account each of his devices is signed in; with none when there is no name.
Account AccountOf(ServerCall& call, const std::string& player) {
  const auto known = call.database.Run(
      "SELECT kind, name FROM accounts WHERE game = ? AND user = ? ORDER BY rowid DESC", call.game,
      player);
  return known.empty() ? Account() : Account{known[0][0], known[0][1]};
}

// As games know it.
Json SignedInWith(const Account& account) {
  const bool byEmail = account.kind == kEmail;
  return Json()
      .Set("email", byEmail ? account.name : "")
      .Set("verified_email", ToText(byEmail))
      .Set("apple_user_id", byEmail ? "" : account.name);
}

void LeadTo(ServerCall& call, const Account& account, const std::string& player) {
  call.database.Run("REPLACE INTO accounts VALUES (?, ?, ?, ?)", call.game, account.kind,
                    account.name, player);
}

// ---- a login ----

struct Login {
  std::string player, offered;
  Account account;
  std::string code = {};  // that was sent; empty once he has confirmed it
  int rightCodes = 0;
};

std::optional<Login> FindLogin(ServerCall& call) {
  constexpr int64_t kLasts = 15 * 60;  // seconds, after its last step
  const int64_t now = call.now.unixSeconds();
  const auto rows = call.database.Run(
      "SELECT player, offered, kind, name, code, right_codes FROM logins"
      " WHERE game = ? AND device = ? AND at BETWEEN ? AND ?",
      call.game, Users::DeviceOf(call), now - kLasts, now + kLasts);
  if (rows.empty()) return {};
  const auto& row = rows[0];
  return Login{row[0], row[1], {row[2], row[3]}, row[4], Json(row[5]).Int()};
}

void Note(ServerCall& call, const Login& login) {
  constexpr int kMostLogins = 20;
  call.database.Run("REPLACE INTO logins VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)", call.game,
                    Users::DeviceOf(call), login.player, login.offered, login.account.kind,
                    login.account.name, login.code, login.rightCodes, call.now.unixSeconds());
  call.database.KeepLatest(kMostLogins, "logins", call.game, login.player);
}

void EndLogins(ServerCall& call) {
  call.database.Run("DELETE FROM logins WHERE game = ? AND player = ?", call.game, call.player);
}

Json SendCode(ServerCall& call, Login login, int rightCodes = 0) {
  login.code = call.database.Run("SELECT abs(random() % 90000) + 10000")[0][0];
  login.rightCodes = rightCodes;
  Note(call, login);
  return ImportStatus("email_confirmation");
}

// ---- the two games ----

// Nobody misses a copy in which nothing was done.
bool IsMereCopy(const Json& record) {
  return record.Has(Users::kCopied) && record["deeds"].Int(1) == 0;
}

std::pair<int, Decimal> ProgressOf(const Json& record) {
  return {Users::LevelOf(record), record["credits"].Decimal()};
}

// The furthest of the games that were left with that account, or by a guest on this device, and in
// which nobody plays on: if it is further than that player's, or more was paid for in it. A copy is
// of somebody else's game until it has an account, and says nothing of how far he is.
std::string LeftGame(ServerCall& call, const Account& account, const std::string& player) {
  std::string left;
  Json present = Users::Find(call, player), furthest;
  if (present.Has(Users::kCopied) && AccountOf(call, player).name.empty()) present = {};
  for (const auto& row : call.database.Run(
           "SELECT player, device FROM left_games WHERE game = ?1 AND back = 0 AND player != ?2"
           " AND (device = ?3 OR (device = '' AND account = ?4))"
           " AND NOT EXISTS (SELECT 1 FROM accounts WHERE game = ?1 AND user = player)",
           call.game, player, Users::DeviceOf(call), account.Text())) {
    const std::string& game = row[0];
    const Json there = Users::Find(call, game);
    const bool isMore = ProgressOf(there) > ProgressOf(present) ||
                        (row[1].empty() && there["total_purchase"].Decimal() >
                                               present["total_purchase"].Decimal());
    if (!isMore || IsMereCopy(there) || ProgressOf(there) <= ProgressOf(furthest)) continue;
    left = game;
    furthest = there;
  }
  return left;
}

// For `heir`: he goes on there, on this device, and takes along what he has bought.
void Leave(ServerCall& call, const std::string& player, const Account& account,
           const std::string& heir = {}) {
  constexpr int kMostLeft = 50;
  if (!heir.empty())
    call.database.Run("UPDATE left_games SET heir = ? WHERE game = ? AND heir = ?", heir, call.game,
                      player);
  call.database.Run("REPLACE INTO left_games VALUES (?, ?, ?, ?, ?, ?, 0)", call.game, player,
                    account.Text(), heir.empty() ? "" : Users::DeviceOf(call), heir,
                    call.now.unixSeconds());
  call.database.KeepLatest(kMostLeft, "left_games", call.game, account.Text(), "account");
}

std::string HeirOf(ServerCall& call, const std::string& player) {
  const std::vector<std::string> heir = call.database.Column(
      "SELECT heir FROM left_games WHERE game = ? AND player = ?", call.game, player);
  return heir.empty() ? "" : heir[0];
}

// The account leads to this game from now on. The other one stays as it is.
Json Keep(ServerCall& call, const Account& account) {
  const std::string before = PlayerOf(call, account);
  if (!before.empty() && before != call.player) Leave(call, before, account);
  LeadTo(call, account, call.player);
  EndLogins(call);
  return ImportStatus("new_user");
}

Json Offered(ServerCall& call, const Login& login) {
  const Json record = Users::Find(call, login.offered);
  return Json()
      .Set("last_played", Users::LastHeard(call, login.offered).unixSeconds())
      .Set("level", record["level"].Int(1))
      .Set("coins", record["credits"].Text("0"))
      .Set("golden_currency", record["stars"].Text("0"))
      .Set("left", PlayerOf(call, login.account) != login.offered);
}

// The device goes on with that game, and with all that the subjects keep under its id. It is told
// again when the answer got lost.
Json Imported(ServerCall& call, const Login& login) {
  Json user = Users::Find(call, login.player);
  const Json signedIn = SignedInWith(login.account), support = user["support"];
  for (const auto& [name, value] : signedIn.Members()) user.Set(name, value);
  // What he is still to be told or given comes with the next synchronisation.
  for (const char* later :
       {"awards", "notices", "override_user_data", "override_id", "override_names"})
    user.Remove(later);
  ServerCall there = call;
  there.player = login.player;
  Json answer = ImportStatus("imported")
                    .Set("user", Users::ForGame(user))
                    .Set("old_support_id", support)
                    .Set("keeps_purchases", HeirOf(call, call.player) != login.player)
                    .Set("purchases_went_along", !HeirOf(call, login.player).empty())
                    .Set("save", Saves(there).ToJoin());
  return login.offered.empty() ? answer : answer.Set("progression", Offered(call, login));
}

// Another one is offered next, if it is more than that game.
Json Import(ServerCall& call, Login login) {
  if (Users::LevelOf(Users::Find(call, login.offered)) == 0) return call.Refuse();
  login.player = std::exchange(login.offered, LeftGame(call, login.account, login.offered));
  const bool isGuest = AccountOf(call, call.player).name.empty();
  Leave(call, call.player, login.account, isGuest ? login.player : "");
  LeadTo(call, login.account, login.player);
  Note(call, login);
  return Imported(call, login);
}

// What comes after a login that is confirmed: he chooses between two games, if there is another
// one.
Json Welcome(ServerCall& call, Login login) {
  const std::string own = PlayerOf(call, login.account);
  const bool isHere = own.empty() || own == call.player;
  login.offered = isHere ? LeftGame(call, login.account, call.player) : own;
  if (!Users::Find(call, login.offered).Has("level")) return Keep(call, login.account);
  login.code.clear();
  const Json here = Users::Find(call, call.player);
  if (IsMereCopy(here) && here[Users::kCopied]["player"].Text() == login.offered)
    return Import(call, login);  // he is back, and there is nothing to choose
  Note(call, login);
  return ImportStatus("progression").Set("progression", Offered(call, login));
}

// Of a test player there is only a record, until somebody signs in as him.
bool BeginAsTestPlayer(ServerCall call, const Account& account) {
  const Json known = call.Settings("players")[account.name];
  if (account.kind != kEmail || known.IsNull() || !PlayerOf(call, account).empty()) return true;
  call.body = {};  // on no device
  Json player = Users::Begin(call);
  if (player.IsNull()) return false;
  for (const auto& [name, value] : known.Members())
    if (!player.Has(name)) player.Set(name, value);
  Users::Write(call, call.player, player);
  LeadTo(call, account, call.player);
  return true;
}

// ---- addresses ----

constexpr std::string_view kGuess = "guess a code", kGuessTogether = "guess at an address";

// A game has one account: who has signed in signs out before he takes another.
const Route kLogin("POST", "/api/imports/{player}/login", [](ServerCall& call) {
  constexpr size_t kLongestAddress = 300;
  const std::string email = ToLower(call.body["email"].Text());
  const Account account = email.empty()
                              ? Account{std::string(kApple), call.body["apple_user_id"].Text()}
                              : Account{std::string(kEmail), email};
  const Account own = AccountOf(call, call.player);
  const int wait = email.empty() ? 0 : Limits::MinutesUntil(call, kGuess, call.player, email);
  if (wait > 0 || account.name.empty() || account.name.size() > kLongestAddress ||
      Users::Find(call, call.player).IsNull() || Users::DeviceOf(call).empty() ||
      (!own.name.empty() && PlayerOf(call, account) != call.player))
    return call.Refuse().Set("wait", wait);
  const Login login{call.player, {}, account};
  return email.empty() ? Welcome(call, login) : SendCode(call, login);
});

// Who guesses wrong is locked out himself, not the owner of the address. Many who guess together
// could get through, so from some wrong codes a day on the address takes two right ones in a row:
// the owner reads both, and nobody guesses ten digits. On his own device one is enough.
const Route kVerify("PUT", "/api/imports/{player}/verification", [](ServerCall& call) {
  const std::string email = ToLower(call.body["email"].Text());
  const auto refuse = [&] {
    return call.Refuse().Set("wait", Limits::MinutesUntil(call, kGuess, call.player, email));
  };
  std::optional<Login> sent = FindLogin(call);
  if (!sent || sent->player != call.player || sent->account.name != email || sent->code.empty() ||
      !Limits::Allows(call, kGuess, call.player, email))
    return refuse();
  if (sent->code != call.body["code"].Text()) {
    for (const std::string_view deed : {kGuess, kGuessTogether})
      Limits::Note(call, deed, call.player, email, 1, call.now);
    sent->rightCodes = 0;
    Note(call, *sent);
    return refuse();
  }
  const bool isOwner = PlayerOf(call, sent->account) == call.player;
  if (!isOwner && sent->rightCodes == 0 &&
      !Limits::Allows(call, kGuessTogether, call.player, email))
    return SendCode(call, *sent, 1);
  if (!BeginAsTestPlayer(call, sent->account)) return call.Refuse(503);
  return Welcome(call, *sent).Set("verified", true);
});

const Route kDecide("PUT", "/api/imports/{player}/login", [](ServerCall& call) {
  const std::optional<Login> login = FindLogin(call);
  const bool loads = call.body["import"].Int() == 1;
  if (!login || !login->code.empty()) return call.Refuse();
  if (login->player != call.player)  // he has chosen, and heard no answer
    return loads ? Imported(call, *login) : call.Refuse();
  const std::string own = PlayerOf(call, login->account), &offered = login->offered;
  const bool isHere = own.empty() || own == call.player,
             isOpen = isHere ? AccountOf(call, offered).name.empty() : own == offered;
  if (offered.empty()) return call.Refuse();
  if (!isOpen) return Welcome(call, *login);  // another device has chosen since
  return loads ? Import(call, *login) : Keep(call, login->account);
});

constexpr std::string_view kCopy = "copy a game", kCountsAs = "counts_as";

// Who has not chosen stays where he is. Who signs out leaves a copy of his game to the device, as a
// player of its own. What a game owns only it knows: it makes the copy, {"copy": "whole"} or, when
// that was done too often, with the balances of a newcomer.
const Route kLogout("DELETE", "/api/imports/{player}/login", [](ServerCall& call) {
  const std::string copy = call.query["copy"].Text(), player = call.player;
  EndLogins(call);
  if (copy.empty()) return ImportStatus("logout");
  if (Users::Find(call, player).IsNull()) return call.Refuse();
  if (copy == "whole" && !Limits::Allows(call, kCopy, player, {}))
    return call.Refuse().Set("copied_often", true);
  call.address = Concat("signs out at ", call.address);  // whatever crowd of newcomers is there
  const Json begun = Users::Begin(call);
  if (begun.IsNull()) return call.Refuse(503);  // not admitted just now
  const Json copied = Json().Set("player", player).Set(kCountsAs, copy);
  Users::Write(call, call.player, Json(begun).Set(Users::kCopied, copied));
  return ImportStatus("logout").Set("user", Users::ForGame(begun));
});

// It counts once it is heard of, as the answer that brings it may get lost.
void CountCopy(ServerCall& call) {
  Json record = Users::Find(call, call.player), copied = record[Users::kCopied];
  const std::string former = copied["player"].Text(), how = copied[kCountsAs].Text();
  if (!copied.Remove(kCountsAs)) return;
  if (how == "whole") Limits::Note(call, kCopy, former, {}, 1, call.now);
  Limits::PassOn(call, kCopy, former, call.player);
  Users::Write(call, call.player, record.Set(Users::kCopied, copied));
}

// A game may believe that an account leads to it that leads elsewhere by now: somebody has kept
// another game with it, or this server was set back to an earlier day. Or he has signed in on
// another device.
const Users::OnSync kWhoIsSignedIn("accounts", [](ServerCall& call, Json& answer) {
  // Somebody plays on there. What was on its way when he left says nothing.
  const int64_t now = call.now.unixSeconds();
  call.database.Run(
      "UPDATE left_games SET back = ? WHERE game = ? AND player = ? AND back = 0 AND since < ?",
      now, call.game, call.player, now - 60);
  // Only that device knows their ids already, and whoever has one is that player.
  answer.Set("buyers",
             JsonList(call.database.Column("SELECT player FROM left_games WHERE game = ?"
                                           " AND heir = ? AND back = 0 AND device = ?",
                                           call.game, call.player, Users::DeviceOf(call))));
  CountCopy(call);

  const Json& user = call.body["user"];
  const bool byEmail = user["verified_email"].Bool();
  const Account believed{std::string(byEmail ? kEmail : kApple),
                         byEmail ? ToLower(user["email"].Text()) : user["apple_user_id"].Text()};
  const Account own = AccountOf(call, call.player);
  if (believed.name.empty() ? !own.name.empty() : PlayerOf(call, believed) != call.player)
    answer.Set("signed_in_as", own.name.empty() ? Json::EmptyObject() : SignedInWith(own));
});

// One letter box for all games.
const Route kMails("GET", "/local/mails", [](ServerCall& call) {
  Json mails = Json::EmptyArray();
  for (const auto& row : call.database.Run("SELECT name, code FROM logins WHERE code != ''"))
    mails.Add(Json().Set("to", row[0]).Set("code", row[1]));
  return mails;
});

}  // namespace
