#include "server/subscriptions/GivenUpGames.h"

#include "server/users/Users.h"

namespace {

// What they have still ordered at a store is his.
const Users::OnSync kPlayersBefore("players before", [](ServerCall& call, Json& answer) {
  Json players = Json::EmptyArray();
  for (const std::string& player : GivenUpGames::For(call, call.player)) players.Add(player);
  answer.Set("players_before", players);
});

}  // namespace

void GivenUpGames::Add(ServerCall& call, const std::string& player, const std::string& heir,
                       const std::string& account) {
  call.database.Run(
      "UPDATE subscriptions SET before = player, player = ?, account = ?"
      " WHERE game = ? AND player = ?",
      heir, account, call.game, player);
  // Whoever plays on there, and signs in elsewhere, had no part in what was ordered before.
  call.database.Run("INSERT OR IGNORE INTO subscription_heirs VALUES (?, ?, ?, ?, ?)", call.game,
                    player, heir, account, call.now.unixSeconds());
}

bool GivenUpGames::IsDeserted(ServerCall& call, const std::string& player) {
  return !call.database
              .Run("SELECT 1 FROM subscription_heirs WHERE game = ? AND player = ? AND since >= ?",
                   call.game, player, Users::LastHeard(call, player).unixSeconds())
              .empty();
}

std::vector<std::string> GivenUpGames::For(ServerCall& call, const std::string& heir) {
  std::vector<std::string> players;
  for (const auto& row : call.database.Run(
           "SELECT player FROM subscription_heirs WHERE game = ? AND heir = ?", call.game, heir))
    players.push_back(row[0]);
  return players;
}

void GivenUpGames::Follow(ServerCall& call, const std::string& account, const std::string& player) {
  call.database.Run("UPDATE subscription_heirs SET heir = ? WHERE game = ? AND account = ?", player,
                    call.game, account);
  call.database.Run("DELETE FROM subscription_heirs WHERE game = ? AND player = ?", call.game,
                    player);
  // What has come back to its game stays there, if that has other accounts when this one leaves.
  call.database.Run(
      "UPDATE subscriptions SET player = ?, account = iif(before = ?, '', account)"
      " WHERE game = ? AND account = ?",
      player, player, call.game, account);
}

void GivenUpGames::TakeLateTickets(ServerCall& call) {
  // Whoever still plays there, on the device that bought one, has bought it for himself.
  call.database.Run(
      "UPDATE subscriptions SET before = subscriptions.player, player = heir,"
      " account = gone.account FROM subscription_heirs AS gone WHERE subscriptions.game = ?"
      " AND gone.game = subscriptions.game AND gone.player = subscriptions.player AND heir = ?"
      " AND NOT EXISTS (SELECT 1 FROM devices WHERE game = gone.game AND player = gone.player"
      " AND device = subscriptions.device)",
      call.game, call.player);
}
