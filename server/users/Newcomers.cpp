/*
 * Decides whether one more player may begin from an address, and clears away those who began and
 * got nowhere. MayBegin counts the address's rows in each window of `kShares` and adds one if all
 * have room. The same call then drops rows that are too old or too many, and hands their players
 * to ForgetWhoDidNothing, so clearing waits until somebody is let in.
 */
#include "server/users/Newcomers.h"

#include "server/Tables.h"

#include <algorithm>

namespace {

const Tables kNewcomersTables(
    "newcomers", {"CREATE TABLE newcomers (address TEXT, game TEXT, player TEXT, at INTEGER);"
                  "CREATE INDEX newcomers_by_address ON newcomers (address, at)"});

constexpr int kMostRemembered = 10'000;
constexpr int64_t kSecondsRemembered = 24 * 60 * 60;

// Of all games together: their names, too, can be made up. Many people may share an address, such
// as those of a school or a mobile network; all of them are in within the hour.
constexpr struct {
  int64_t seconds;
  int most;
} kShares[] = {{600, 100}, {kSecondsRemembered, 1000}};

// A "level" in the record is what saves a player; he then merely leaves the list of newcomers.
void ForgetWhoDidNothing(ServerCall& call, const std::string& game, const std::string& player) {
  for (const auto& row :
       call.database.Run("SELECT record FROM users WHERE game = ? AND id = ?", game, player))
    if (Json::Parse(row[0]).value_or(Json()).Has("level")) return;
  for (const char* rows :
       {"users WHERE game = ? AND id = ?", "devices WHERE game = ? AND player = ?",
        "saves WHERE game = ? AND player = ?", "save_changes WHERE game = ? AND player = ?"})
    call.database.Run(Concat("DELETE FROM ", rows), game, player);
}

}  // namespace

bool Newcomers::MayBegin(ServerCall& call) {
  const int64_t now = call.now.unixSeconds();
  const auto hasLeft = [&](const auto& share) {
    const auto begun =
        call.database.Run("SELECT count(*) FROM newcomers WHERE address = ? AND at > ? AND at <= ?",
                          call.address, now - share.seconds, now);
    return Json(begun[0][0]).Int() < share.most;
  };
  // Counted before the insert: the 100th within 600 seconds passes, the 101st does not. A refusal
  // adds no row, so trying again does not prolong the wait.
  if (!std::ranges::all_of(kShares, hasLeft)) return false;

  call.database.Run("INSERT INTO newcomers VALUES (?, ?, ?, ?)", call.address, call.game,
                    call.player, now);
  for (const auto& row : call.database.Run(
           "DELETE FROM newcomers WHERE at NOT BETWEEN ? AND ?"
           " OR rowid <= (SELECT max(rowid) FROM newcomers) - ? RETURNING game, player",
           now - kSecondsRemembered, now, kMostRemembered))
    ForgetWhoDidNothing(call, row[0], row[1]);
  return true;
}
