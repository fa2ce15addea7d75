// Who has invited whom. Each player gets a member number, which is also his friend code, and can be
// the recruit of one other. An invitation that leaves a game on this machine reaches one of the
// seeded people, who then begins at level 1 and plays at his own pace.
#include "server/invites/Invites.h"

#include "server/Tables.h"
#include "server/limits/Limits.h"
#include "server/people/People.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

const Tables kInvitesTables(
    "invites",
    {"CREATE TABLE members (m_id INTEGER PRIMARY KEY, game TEXT, player TEXT,"
     " UNIQUE (game, player));"
     // `level`: at which one of the seeded people began; 0 for a real player.
     "CREATE TABLE recruits (game TEXT, ambassador INTEGER, m_id INTEGER, since INTEGER,"
     " person TEXT, level INTEGER, PRIMARY KEY (game, ambassador, m_id));"
     "CREATE INDEX recruits_by_member ON recruits (game, m_id, ambassador);"
     "CREATE TABLE ambassador_queue (game TEXT PRIMARY KEY, code TEXT)"},
    2);

constexpr size_t kFriendsADay = 3;  // more people do not follow one player's invitations
constexpr double kKeen = 4;         // levels a day
constexpr int kMostRecruits = 500;  // that are told, the latest: who came long ago is paid for

Json Refusal(ServerCall& call, std::string_view why) {
  return call.Refuse().Set("error_status", why);
}

// Drawn by lot, so that a mistyped code is hardly ever somebody else's; five letters in base 36.
int MemberOf(ServerCall& call, const std::string& player) {
  constexpr int kFirst = 36 * 36 * 36 * 36, kEnd = 36 * kFirst;
  for (StableRandom dice = People::Dice(Concat("member ", call.game, player));;) {
    const auto known = call.database.Run("SELECT m_id FROM members WHERE game = ? AND player = ?",
                                         call.game, player);
    if (!known.empty()) return Json(known[0][0]).Int();
    call.database.Run("INSERT OR IGNORE INTO members VALUES (?, ?, ?)",
                      kFirst + dice.Below(kEnd - kFirst), call.game, player);
  }
}

// Empty for nobody.
std::string PlayerOf(ServerCall& call, int64_t member) {
  const std::vector<std::string> known = call.database.Column(
      "SELECT player FROM members WHERE game = ? AND m_id = ?", call.game, member);
  return known.empty() ? "" : known[0];
}

Json RecruitsOf(ServerCall& call, const std::string& player) {
  Json recruits = Json::EmptyArray();
  for (const auto& row : call.database.Run(
           "SELECT m_id, person, since, level FROM recruits WHERE game = ? AND ambassador = ?"
           " ORDER BY rowid DESC LIMIT ?",
           call.game, MemberOf(call, player), kMostRecruits)) {
    const std::optional<Person> person = People::Find(call, row[1]);
    if (!person) continue;
    const DateTime since = DateTime::FromUnixSeconds(Json(row[2]).Long());
    const int level = person->seeded() ? Json(row[3]).Int() + person->LevelsPlayed(since, call.now)
                                       : person->level;
    recruits.Add(Json().Set("m_id", Json(row[0]).Int()).Set("level", level));
  }
  return recruits;
}

const Route kInviteProfile("POST", "/api/word/profiles", [](ServerCall& call) {
  const std::string player = call.body["id"].Text();
  if (Users::Find(call, player).IsNull()) return Refusal(call, "unknown_player");
  return Success()
      .Set("profile", Json().Set("m_id", MemberOf(call, player)))
      .Set("invites", RecruitsOf(call, player));
});

// For testers.
const Route kInvitesReset("POST", "/api/word/resets/{player}/recruits", [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return Refusal(call, "unknown_player");
  call.database.Run("DELETE FROM recruits WHERE game = ? AND ambassador = ?", call.game,
                    MemberOf(call, call.player));
  return Success();
});

// The same friend again is no fault: the first answer may have been lost. Who goes on with a copy
// of a game is no newcomer.
const Route kRecruit("POST", "/api/recruits", [](ServerCall& call) {
  const std::string player = call.body["id"].Text(call.player);
  const Json record = Users::Find(call, player);
  if (record.IsNull()) return Refusal(call, "unknown_player");
  if (record.Has(Users::kCopied)) return Refusal(call, "already_exists");
  const int member = MemberOf(call, player);
  const int64_t ambassador = call.body["amb_code"].Long();
  const std::string inviter = PlayerOf(call, ambassador);
  const Json isCopyOf = Users::Find(call, inviter)[Users::kCopied]["player"];
  if (inviter.empty() || inviter == player || isCopyOf == Json(player))
    return Refusal(call, "invalid_code");
  const auto before = call.database.Run(
      "SELECT ambassador FROM recruits WHERE game = ? AND m_id = ?", call.game, member);
  if (!before.empty())
    return before[0][0] == ToText(ambassador) ? Success() : Refusal(call, "already_exists");
  if (!Limits::May(call, "recruit", player, ToText(ambassador))) return Refusal(call, "too_many");
  call.database.Run("INSERT INTO recruits VALUES (?, ?, ?, ?, ?, 0)", call.game, ambassador, member,
                    call.now.unixSeconds(), player);
  call.database.Run("DELETE FROM ambassador_queue WHERE game = ? AND code = ?", call.game,
                    ambassador);
  return Success();
});

// All devices here are alike, so the next new one is the one that followed the link. The invitation
// waits until a player has followed it: anybody may ask for it.
const Route kQueue("GET", "/api/ambassador_queues", [](ServerCall& call) {
  const auto waiting =
      call.database.Run("SELECT code FROM ambassador_queue WHERE game = ?", call.game);
  return waiting.empty() ? call.Refuse() : Success().Set("amb_code", waiting[0][0]);
});

// ---- for people, tests and the stand-in for sharing ----

// How many came; each person can be the friend of any number of players, but of each only once.
int AddFriends(ServerCall& call, int ambassador, int count, int level) {
  int added = 0;
  for (const Person& person :
       People::Rivals(call, People::kSeeded, Concat("friends ", ambassador))) {
    if (added >= count) break;
    if (person.pace < kKeen) continue;
    const int member = MemberOf(call, person.id);
    added += static_cast<int>(
        call.database
            .Run("INSERT OR IGNORE INTO recruits VALUES (?, ?, ?, ?, ?, ?) RETURNING 1", call.game,
                 ambassador, member, call.now.unixSeconds(), person.id, level)
            .size());
  }
  return added;
}

const Route kInvitation("POST", "/local/invitations", [](ServerCall& call) {
  const int ambassador = call.body["m_id"].Int();
  if (PlayerOf(call, ambassador).empty()) return call.Refuse();
  const auto today = call.database.Run(
      "SELECT 1 FROM recruits WHERE game = ? AND ambassador = ? AND level > 0 AND since > ?",
      call.game, ambassador, call.now.AddDays(-1).unixSeconds());
  return Success().Set("friends", AddFriends(call, ambassador, today.size() < kFriendsADay, 1));
});

// {"count": 5, "level": 11}, for the player "id" or whoever synchronised last.
const Route kInvitesFriends("POST", "/local/recruits", [](ServerCall& call) {
  const std::vector<std::string> players = Users::All(call);
  const std::string player = call.body["id"].Text(players.empty() ? "" : players.front());
  if (Users::Find(call, player).IsNull()) return call.Refuse(404);
  return Success().Set("friends",
                       AddFriends(call, MemberOf(call, player), call.body["count"].Int(1),
                                  std::max(1, call.body["level"].Int(1))));
});

// Somebody follows an invitation before he has the game: {"amb_code": MEMBER}.
const Route kClick("POST", "/local/ambassador_queues", [](ServerCall& call) {
  call.database.Run("REPLACE INTO ambassador_queue VALUES (?, ?)", call.game,
                    call.body["amb_code"].Text());
  return Success();
});

}  // namespace

std::vector<std::string> Invites::FriendsOf(ServerCall& call, const std::string& player) {
  return call.database.Column(
      "SELECT person FROM recruits WHERE game = ?1 AND ambassador = ?2"
      " UNION ALL SELECT player FROM members WHERE m_id IN"
      " (SELECT ambassador FROM recruits WHERE game = ?1 AND m_id = ?2)"
      " LIMIT ?3",
      call.game, MemberOf(call, player), kMostRecruits);
}
