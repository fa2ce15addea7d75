// Players who sign in, by e-mail or with an Apple account, to go on with the progress they made on
// another device. The players of "players.json" can be found by their addresses, too, for trying it
// out. No mail leaves this machine: the codes are at /local/mails.
#include "server/Route.h"
#include "server/Tables.h"
#include "server/awards/Awards.h"
#include "server/imports/Heirs.h"
#include "server/limits/Limits.h"
#include "server/users/Saves.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

const Tables kImportsTables(
    "imports",
    // The game gives each login a name: on each of his devices somebody else may sign in, and one
    // phone may have been set up from the other's backup, and pass for the same device.
    // `right_codes`: how many in a row were right, since somebody guesses at the address. A login
    // without a code is confirmed.
    {"CREATE TABLE logins (game TEXT, player TEXT, login TEXT, kind TEXT, name TEXT, code TEXT,"
     " right_codes INTEGER, PRIMARY KEY (game, player, login));"
     // `before`: to whom it led until its owner kept another game; `coins`: those that he had there
     // when he chose that game.
     "CREATE TABLE accounts (game TEXT, kind TEXT, name TEXT, user TEXT, before TEXT DEFAULT '',"
     " coins TEXT DEFAULT '', PRIMARY KEY (game, kind, name));"
     "CREATE INDEX accounts_by_user ON accounts (game, user)"},
    9);

constexpr std::string_view kEmail = "email", kApple = "apple";

// The same name under another kind is another account: each kind has a proof of its own.
struct Account {
  std::string kind, name;

  std::string Text() const { return Concat(kind, " ", name); }
  bool operator==(const Account&) const = default;
};

Json ImportStatus(std::string_view status) {
  return Success().Set("status", status);
}

// What is kept of that account in that column; empty for an unknown one.
std::string NotedOf(ServerCall& call, const Account& account, std::string_view column) {
  const auto known = call.database.Run(
      Concat("SELECT ", column, " FROM accounts WHERE game = ? AND kind = ? AND name = ?"),
      call.game, account.kind, account.name);
  return known.empty() ? "" : known[0][0];
}

// To whose game it leads; empty for nobody's.
std::string PlayerOf(ServerCall& call, const Account& account) {
  return NotedOf(call, account, "user");
}

std::vector<std::string> AccountsOf(ServerCall& call, const std::string& player,
                                    std::string_view kind = "%") {
  return call.database.Column(
      "SELECT name FROM accounts WHERE game = ? AND user = ? AND kind LIKE ? ORDER BY rowid",
      call.game, player, kind);
}

// Whoever has given up a game in which he was further may have tapped wrongly. He is asked again,
// unless somebody plays on there. On the same level coins tell, with those that he has spent since.
std::string MissedGame(ServerCall& call, const Account& account) {
  const auto progress = [](const Json& record) {
    return std::pair(Users::LevelOf(record), record["credits"].Decimal());
  };
  std::string missed;
  std::pair furthest = progress(Users::Find(call, call.player));
  furthest.second = std::max(furthest.second, Json(NotedOf(call, account, "coins")).Decimal());
  for (const std::string& game : Heirs::DesertedFor(call, call.player, account.Text()))
    if (const std::pair there = progress(Users::Find(call, game)); there > furthest) {
      missed = game;
      furthest = there;
    }
  return missed;
}

// The game that stands beside the one that is here: its player's record, or that of a test player,
// who has no id. Null for a new one, which nobody has played.
Json OtherGame(ServerCall& call, const Account& account) {
  std::string player = PlayerOf(call, account);
  if (player.empty())
    return account.kind == kEmail ? call.Settings("players")[account.name] : Json();
  if (player == call.player) {
    // What he was shown he may have, whatever has been played since. And who has kept this game,
    // but heard no answer, chooses once more.
    std::vector<std::string> left = Heirs::GivenUpFor(call, player, account.Text());
    left.push_back(NotedOf(call, account, "before"));
    const Json& shown = call.body["shown"];
    const bool mayHaveIt = !shown.IsNull() && std::ranges::count(left, shown.Text()) > 0;
    player = mayHaveIt ? shown.Text() : MissedGame(call, account);
  }
  const Json record = Users::Find(call, player);
  return record.Has("level") ? record : Json();
}

// Somebody signs in, or has done so. Others may do so in the same game, on other devices.
struct Login {
  Account account;
  std::string code;    // that was sent; empty once he has confirmed it
  int rightCodes = 0;  // in a row, while somebody guesses at the address
};

// As the game has named it.
std::string NameOfLogin(const ServerCall& call) {
  constexpr size_t kLongest = 200;
  return call.query["login"].Text(call.body["login"].Text()).substr(0, kLongest);
}

std::optional<Login> FindLogin(ServerCall& call) {
  const auto rows = call.database.Run(
      "SELECT kind, name, code, right_codes FROM logins"
      " WHERE game = ? AND player = ? AND login = ?",
      call.game, call.player, NameOfLogin(call));
  if (rows.empty()) return {};
  const auto& row = rows[0];
  return Login{{row[0], row[1]}, row[2], Json(row[3]).Int()};
}

void NoteLogin(ServerCall& call, const Login& login) {
  constexpr int kMostLogins = 20;
  call.database.Run("REPLACE INTO logins VALUES (?, ?, ?, ?, ?, ?, ?)", call.game, call.player,
                    NameOfLogin(call), login.account.kind, login.account.name, login.code,
                    login.rightCodes);
  call.database.KeepLatest(kMostLogins, "logins", call.game, call.player);
}

// The account leads to that game from now on, perhaps again.
void LeadTo(ServerCall& call, const Account& account, const std::string& player) {
  Heirs::Follow(call, account.Text(), player);
  call.database.Run(
      "INSERT INTO accounts (game, kind, name, user) VALUES (?, ?, ?, ?)"
      " ON CONFLICT DO UPDATE SET before = iif(user = excluded.user, before, user),"
      " user = excluded.user",
      call.game, account.kind, account.name, player);
}

Json Keep(ServerCall& call, const Account& account) {
  LeadTo(call, account, call.player);
  return ImportStatus("new_user");
}

// For MissedGame.
void NoteCoins(ServerCall& call, const Account& account) {
  call.database.Run("UPDATE accounts SET coins = ? WHERE game = ? AND kind = ? AND name = ?",
                    Users::Find(call, call.player)["credits"].Text(), call.game, account.kind,
                    account.name);
}

// A game to which no account leads any more is given up for the one that was kept. What was bought
// there comes along, and what this account has brought there from others before. It is told again
// when the answer got lost.
Json KeepInsteadOfEarlier(ServerCall& call, const Account& account) {
  const std::string before = PlayerOf(call, account);
  Json answer = Keep(call, account), saves;
  NoteCoins(call, account);
  std::vector<std::string> givenUp = Heirs::GivenUpFor(call, call.player);
  if (!before.empty() && AccountsOf(call, before).empty()) {
    Heirs::GiveUp(call, before, call.player, account.Text());
    Json record = Users::Find(call, call.player);
    Awards::Follow(Users::Find(call, before), record);
    Users::Write(call, call.player, record);
    givenUp.push_back(before);
  }
  for (const std::string& player : givenUp) {
    ServerCall left = call;
    left.player = player;
    saves.Set(player, Saves(left).ToJoin());
  }
  return saves.IsNull() ? answer : answer.Set("given_up", saves);
}

Json SendCode(ServerCall& call, const std::string& email, int rightCodes = 0) {
  NoteLogin(call, {{std::string(kEmail), email},
                   call.database.Run("SELECT abs(random() % 90000) + 10000")[0][0],
                   rightCodes});
  return ImportStatus("email_confirmation");
}

// Whether another account than this one leads to that game.
bool HasAnother(ServerCall& call, const Account& account, const std::string& player) {
  return !call.database
              .Run("SELECT 1 FROM accounts WHERE game = ? AND user = ? AND (kind, name) != (?, ?)",
                   call.game, player, account.kind, account.name)
              .empty();
}

// Who has signed out is out. Whoever signs in there with a new account begins a game of his own, or
// shares that one because he wants to.
bool IsAnothersGame(ServerCall& call, const Account& account) {
  return PlayerOf(call, account) != call.player && HasAnother(call, account, call.player);
}

// He chooses between that game and the one that is here.
Json Offer(ServerCall& call, const Account& account, const Json& other) {
  const std::string player = other["id"].Text();
  const int64_t lastPlayed = player.empty() ? 0 : Users::LastHeard(call, player).unixSeconds();
  return ImportStatus("progression")
      .Set("progression", Json()
                              .Set("player", player)
                              .Set("last_played", lastPlayed)
                              .Set("level", other["level"].Int(1))
                              .Set("coins", other["credits"].Text("0"))
                              .Set("golden_currency", other["stars"].Text("0"))
                              .Set("is_new", other.IsNull())
                              .Set("left", PlayerOf(call, account) == call.player)
                              .Set("stays", HasAnother(call, account, player))
                              .Set("shares", HasAnother(call, account, call.player)));
}

// What comes after a login that is confirmed.
Json Welcome(ServerCall& call, const Account& account) {
  NoteLogin(call, {.account = account});
  const Json earlier = OtherGame(call, account);
  if (!earlier.IsNull() || IsAnothersGame(call, account)) return Offer(call, account, earlier);
  return Keep(call, account);
}

// Who leaves a game may come back, and finds it as he leaves it. Has another of his devices been
// faster, this one joins its save with that one's, and asks again. Null once the save is kept.
Json JoinFirst(ServerCall& call) {
  Saves left(call);
  if (left.Take() != Saves::Taken::kJoinFirst) return {};
  return Json().Set("success", false).Set("join_first", left.ToJoin());
}

// Somebody who has played nowhere yet, or a test player, of whom there is only a record. Would the
// game register him, a late request of the game before could have made that player of the device
// again.
Json Newcomer(ServerCall call, const Json& known) {
  Json player = Users::Begin(call);
  for (const auto& [name, value] : known.Members())
    if (!player.Has(name)) player.Set(name, value);
  return player;
}

// The device is that player from now on, with all that the subjects keep under his id.
Json Import(ServerCall& call, const Account& account) {
  const Json earlier = OtherGame(call, account), present = Users::Find(call, call.player);
  const bool beginsAnew = earlier.IsNull();
  if (present.IsNull() || (!beginsAnew && Users::LevelOf(earlier) == 0)) return call.Refuse();
  // Who can sign in again later keeps what he has bought until now. Else it comes along.
  const bool keepsPurchases = !AccountsOf(call, call.player).empty();
  Json record = earlier.Has("id") ? earlier : Newcomer(call, earlier);
  if (!record.Has("id")) return call.Refuse(503);  // not admitted just now
  const bool byEmail = account.kind == kEmail;
  if (byEmail) record.Set("email", account.name);
  record.Set("verified_email", ToText(byEmail)).Set("apple_user_id", byEmail ? "" : account.name);
  call.player = record["id"].Text();
  if (!keepsPurchases) {
    Heirs::GiveUp(call, present["id"].Text(), call.player, account.Text());
    Awards::Follow(present, record);
  }
  Users::Write(call, call.player, record);
  Keep(call, account);
  NoteCoins(call, account);
  // What he is still to be told or given comes with the next synchronisation.
  for (const char* later :
       {"awards", "notices", "override_user_data", "override_id", "override_names"})
    record.Remove(later);
  return ImportStatus("imported")
      .Set("begins_anew", beginsAnew)
      .Set("user", Users::ForGame(record))
      .Set("old_support_id", earlier["support"])
      .Set("keeps_purchases", keepsPurchases)
      .Set("save", Saves(call).ToJoin());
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
  std::optional<Login> sent = FindLogin(call);
  if (!sent || sent->account.name != email || sent->code.empty() ||
      !Limits::Allows(call, kGuess, call.player, email))
    return call.Refuse();
  if (sent->code != call.body["code"].Text()) {
    for (const std::string_view deed : {kGuess, kGuessTogether})
      Limits::Note(call, deed, call.player, email, 1, call.now);
    sent->rightCodes = 0;
    NoteLogin(call, *sent);
    return call.Refuse();
  }
  const bool isOwner = PlayerOf(call, sent->account) == call.player;
  if (!isOwner && sent->rightCodes == 0 &&
      !Limits::Allows(call, kGuessTogether, call.player, email))
    return SendCode(call, email, 1);
  return Welcome(call, sent->account).Set("verified", true);
});

const Route kDecide("PUT", "/api/imports/{player}/login", [](ServerCall& call) {
  const std::optional<Login> login = FindLogin(call);
  if (!login || !login->code.empty()) return call.Refuse();
  const Account& account = login->account;
  const Json other = OtherGame(call, account);
  // Another device may have chosen since, so that the account leads to a game that he didn't see.
  const bool wantsOther = call.body["import"].Int() == 1,
             isShownAnother = call.body["shown"].Text() != other["id"].Text(),
             hasChoice = wantsOther || !other.IsNull() || IsAnothersGame(call, account);
  if (isShownAnother && hasChoice) return Offer(call, account, other);
  if (!wantsOther) return KeepInsteadOfEarlier(call, account);
  if (const Json first = JoinFirst(call); !first.IsNull()) return first;
  if (PlayerOf(call, account) == call.player) LeadTo(call, account, other["id"].Text());
  return Import(call, account);
});

// Nothing to do: the game forgets its login by itself. Another phone, set up from this one's
// backup, may still be choosing with the same one.
const Route kLogout("DELETE", "/api/imports/{player}/login",
                    [](ServerCall&) { return ImportStatus("logout"); });

// A game may believe that an account leads to it that leads elsewhere by now: somebody has kept
// another game with it, or this server was set back to an earlier day. It hears which one does.
const Users::OnSync kWhoIsSignedIn("accounts", [](ServerCall& call, Json& answer) {
  const Json& user = call.body["user"];
  const bool byEmail = user["verified_email"].Bool();
  const Account account{std::string(byEmail ? kEmail : kApple),
                        byEmail ? ToLower(user["email"].Text()) : user["apple_user_id"].Text()};
  if (account.name.empty() || PlayerOf(call, account) == call.player) return;
  const std::vector<std::string> own = AccountsOf(call, call.player, account.kind);
  answer.Set("signed_in_as", own.empty() ? "" : own.back());
});

// One letter box for all games.
const Route kMails("GET", "/local/mails", [](ServerCall& call) {
  Json mails = Json::EmptyArray();
  for (const auto& row : call.database.Run("SELECT name, code FROM logins WHERE code != ''"))
    mails.Add(Json().Set("to", row[0]).Set("code", row[1]));
  return mails;
});

}  // namespace
