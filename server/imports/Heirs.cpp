/*
 * Tells which game stands in for one that was given up, from rows of buyers that hold both the
 * game they began in, origin, and the one they belong to now, player. Giving up moves the rows and
 * leaves a new one behind. Its time, set against when that game was last heard, shows whether
 * somebody plays on.
 */
#include "server/imports/Heirs.h"

#include "server/subscriptions/Buyers.h"
#include "server/users/Users.h"

void Heirs::GiveUp(ServerCall& call, const std::string& player, const std::string& heir,
                   const std::string& account) {
  Buyers::Know(call, player);
  // Takes along rows of earlier games too: after A to B and B to C, A's row names C, so Of needs
  // one step. After the insert, it would move the new row as well.
  call.database.Run("UPDATE buyers SET player = ?, account = ? WHERE game = ? AND player = ?", heir,
                    account, call.game, player);
  call.database.Run("INSERT INTO buyers VALUES (?, ?, ?, ?, '', ?)", call.game,
                    Buyers::NewName(call, player), player, player, call.now.unixSeconds());
}

std::vector<std::string> Heirs::GivenUpFor(ServerCall& call, const std::string& heir,
                                           const std::string& account) {
  // An empty account matches every row.
  return call.database.Column(
      "SELECT DISTINCT origin FROM buyers WHERE game = ? AND player = ? AND origin != player"
      " AND ?3 IN (account, '')",
      call.game, heir, account);
}

// Given up at 100 and last heard at 100 is deserted; heard at 160, it is not.
bool Heirs::IsDeserted(ServerCall& call, const std::string& player) {
  return !call.database
              .Run("SELECT 1 FROM buyers WHERE game = ? AND origin = ? AND since >= ?", call.game,
                   player, Users::LastHeard(call, player).unixSeconds())
              .empty();
}

std::vector<std::string> Heirs::DesertedFor(ServerCall& call, const std::string& heir,
                                            const std::string& account) {
  std::vector<std::string> games = GivenUpFor(call, heir, account);
  std::erase_if(games, [&](const std::string& game) { return !IsDeserted(call, game); });
  return games;
}

std::string Heirs::Of(ServerCall& call, const std::string& player) {
  if (!IsDeserted(call, player)) return player;
  // A game given up twice can have two heirs; the newest row decides.
  const std::vector<std::string> heirs = call.database.Column(
      "SELECT player FROM buyers WHERE game = ? AND origin = ? AND player != origin"
      " ORDER BY rowid DESC LIMIT 1",
      call.game, player);
  return heirs.empty() ? player : heirs[0];
}

void Heirs::Follow(ServerCall& call, const std::string& account, const std::string& player) {
  // What has come back to its game stays there, if that has other accounts when this one leaves.
  call.database.Run(
      "UPDATE buyers SET player = ?, account = iif(origin = ?, '', account)"
      " WHERE game = ? AND account = ?",
      player, player, call.game, account);
}
