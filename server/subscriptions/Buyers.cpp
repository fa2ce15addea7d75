#include "server/subscriptions/Buyers.h"

#include "engine/data/Text.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

constexpr char kMark = '~';  // behind the player's id; no id has it

const Users::OnSync kBuyers("buyers", [](ServerCall& call, Json& answer) {
  answer.Set("buyers", JsonList(Buyers::Names(call)));
});

}  // namespace

std::vector<std::string> Buyers::Names(ServerCall& call) {
  std::vector<std::string> names = call.database.Column(
      "SELECT name FROM buyers WHERE game = ? AND (player = ? OR origin = ?)"
      " ORDER BY player = origin DESC, rowid DESC",
      call.game, call.player, call.player);
  if (std::ranges::count(names, call.player) == 0) names.insert(names.begin(), call.player);
  return names;
}

void Buyers::Know(ServerCall& call, const std::string& name) {
  const std::string player = name.substr(0, name.find(kMark));
  call.database.Run("INSERT OR IGNORE INTO buyers VALUES (?, ?, ?, ?, '', 0)", call.game, name,
                    player, player);
}

void Buyers::GiveUp(ServerCall& call, const std::string& player, const std::string& heir,
                    const std::string& account) {
  Know(call, player);
  call.database.Run("UPDATE buyers SET player = ?, account = ? WHERE game = ? AND player = ?", heir,
                    account, call.game, player);
  call.database.Run("INSERT INTO buyers VALUES (?, ?, ?, ?, '', ?)", call.game,
                    Concat(player, kMark, call.database.NewId()), player, player,
                    call.now.unixSeconds());
}

std::vector<std::string> Buyers::GamesGivenUpFor(ServerCall& call, const std::string& heir,
                                                 const std::string& account) {
  return call.database.Column(
      "SELECT DISTINCT origin FROM buyers WHERE game = ? AND player = ? AND origin != player"
      " AND ?3 IN (account, '')",
      call.game, heir, account);
}

bool Buyers::IsDeserted(ServerCall& call, const std::string& player) {
  return !call.database
              .Run("SELECT 1 FROM buyers WHERE game = ? AND origin = ? AND since >= ?", call.game,
                   player, Users::LastHeard(call, player).unixSeconds())
              .empty();
}

std::vector<std::string> Buyers::DesertedGamesOf(ServerCall& call, const std::string& heir,
                                                 const std::string& account) {
  std::vector<std::string> games = GamesGivenUpFor(call, heir, account);
  std::erase_if(games, [&](const std::string& game) { return !IsDeserted(call, game); });
  return games;
}

std::string Buyers::HeirOf(ServerCall& call, const std::string& player) {
  if (!IsDeserted(call, player)) return player;
  const std::vector<std::string> heirs = call.database.Column(
      "SELECT player FROM buyers WHERE game = ? AND origin = ? AND player != origin"
      " ORDER BY rowid DESC LIMIT 1",
      call.game, player);
  return heirs.empty() ? player : heirs[0];
}

void Buyers::Follow(ServerCall& call, const std::string& account, const std::string& player) {
  // What has come back to its game stays there, if that has other accounts when this one leaves.
  call.database.Run(
      "UPDATE buyers SET player = ?, account = iif(origin = ?, '', account)"
      " WHERE game = ? AND account = ?",
      player, player, call.game, account);
}
