// Quizzes that one player has set for friends, and how those did. A higher score is a faster quiz;
// a friend wins only with a higher one. Games never say what they have shown, so a challenger gets
// the latest results each time and skips those that it knows.

#include "server/Route.h"
#include "server/Tables.h"
#include "server/limits/Limits.h"
#include "server/people/People.h"
#include "server/users/Users.h"

namespace {

const Tables kChallengesTables(
    "challenges",
    {"CREATE TABLE challenges (game TEXT, id TEXT, player TEXT, level_data TEXT, score TEXT,"
     " PRIMARY KEY (game, id));"
     "CREATE INDEX challenges_by_player ON challenges (game, player);"
     // `result`: its id for the challenger, which for the first friend is that of the challenge.
     "CREATE TABLE challenge_answers (game TEXT, id TEXT, player TEXT, result TEXT, score TEXT,"
     " at INTEGER, PRIMARY KEY (game, id, player))"});

constexpr int kResults = 50, kDaysTold = 30;
constexpr size_t kLongestPacket = 4000;

// Of the one that the address names: level data and player. Empty when there is none.
Database::Rows Named(ServerCall& call) {
  return call.database.Run("SELECT level_data, player FROM challenges WHERE game = ? AND id = ?",
                           call.game, call.names[0]);
}

bool IsKnown(ServerCall& call) {
  return !Users::Find(call, call.player).IsNull();
}

const Route kIssue("POST", "/api/challenges", [](ServerCall& call) {
  const std::string packet = call.body["level_data"].Text();
  const double score = call.body["score"].Double();
  if (!IsKnown(call) || packet.empty() || packet.size() > kLongestPacket || score <= 0)
    return call.Refuse();
  if (!Limits::May(call, "challenge friends", call.player)) return call.Refuse();
  const std::string before = call.database.Run("SELECT max(rowid) FROM challenges")[0][0];
  const std::string id = ToText(
      People::Dice(Concat("challenge ", call.player, " ", before, " ", call.now.ticks())).Next());
  call.database.Run("INSERT INTO challenges VALUES (?, ?, ?, ?, ?)", call.game, id, call.player,
                    packet, score);
  return Success().Set("unique_id", id);
});

const Route kOpenChallenge("GET", "/api/challenges/*", [](ServerCall& call) {
  const Database::Rows challenge = Named(call);
  if (challenge.empty()) return call.Refuse();
  return Success().Set("unique_id", call.names[0]).Set("level_data", challenge[0][0]);
});

// Only a friend's first try counts, and none of the challenger's own.
const Route kAnswer("PUT", "/api/challenges/*", [](ServerCall& call) {
  const Database::Rows challenge = Named(call);
  if (!IsKnown(call) || challenge.empty()) return call.Refuse();
  if (challenge[0][1] == call.player) return Success();
  const std::string& id = call.names[0];
  const bool again = !call.database
                          .Run(
                              "SELECT 1 FROM challenge_answers WHERE game = ? AND id = ?"
                              " AND player = ?",
                              call.game, id, call.player)
                          .empty();
  if (again) return Success();
  if (!Limits::May(call, "answer a challenge", call.player, id)) return call.Refuse();
  const size_t before =
      call.database.Run("SELECT 1 FROM challenge_answers WHERE game = ? AND id = ?", call.game, id)
          .size();
  call.database.Run("INSERT INTO challenge_answers VALUES (?, ?, ?, ?, ?, ?)", call.game, id,
                    call.player, before == 0 ? id : Concat(id, "-", before + 1),
                    call.body["score"].Double(), call.now.unixSeconds());
  return Success();
});

const Route kResultsOf("GET", "/api/challenges", [](ServerCall& call) {
  if (!IsKnown(call)) return call.Refuse();
  const Database::Rows latest = call.database.Run(
      "SELECT a.result, c.level_data, a.player, c.score, a.score FROM challenges c"
      " JOIN challenge_answers a USING (game, id) WHERE game = ? AND c.player = ? AND a.at > ?"
      " ORDER BY a.rowid DESC LIMIT ?",
      call.game, call.player, call.now.AddDays(-kDaysTold).unixSeconds(), kResults);
  Json results = Json::EmptyArray();
  for (auto row = latest.rbegin(); row != latest.rend(); ++row)
    results.Add(Json()
                    .Set("unique_id", (*row)[0])
                    .Set("level_data", (*row)[1])
                    .Set("challenged_support", Users::Find(call, (*row)[2])["support"].Text())
                    .Set("is_winner", Json((*row)[3]).Double() >= Json((*row)[4]).Double()));
  return Success().Set("unrewarded_challenges", results);
});

}  // namespace
