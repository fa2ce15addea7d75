#include "server/subscriptions/GivenUpGames.h"

#include "server/users/Users.h"

namespace {

// One step of the way that a ticket has gone, from game to game.
std::string Step(const std::string& player, std::string_view account) {
  return Concat("|", player, " ", account, "|");
}

void PassTickets(ServerCall& call, const std::string& from, const std::string& to,
                 const std::string& way) {
  call.database.Run(
      "UPDATE subscriptions SET player = ?, before = before || ? WHERE game = ? AND player = ?", to, way,
      call.game, from);
}

struct Game {
  std::string player, way;
};

// Those that were given up for the caller's, also by way of others.
std::vector<Game> AllBefore(ServerCall& call) {
  std::vector<Game> games;
  for (const auto& row : call.database.Run(
           "WITH RECURSIVE games (id, way) AS (SELECT player, before FROM subscription_heirs"
           " WHERE game = ? AND heir = ? UNION ALL SELECT player, gone.before || games.way"
           " FROM games JOIN subscription_heirs AS gone ON gone.game = ? AND heir = id)"
           " SELECT id, way FROM games",
           call.game, call.player, call.game))
    games.push_back({row[0], row[1]});
  return games;
}

// What they have still ordered at a store is his.
const Users::OnSync kPlayersBefore("players before", [](ServerCall& call, Json& answer) {
  Json players = Json::EmptyArray();
  for (const Game& game : AllBefore(call)) players.Add(game.player);
  answer.Set("players_before", players);
});

}  // namespace

void GivenUpGames::Add(ServerCall& call, const std::string& player, const std::string& heir,
                       std::string_view account) {
  const std::string way = Step(player, account);
  PassTickets(call, player, heir, way);
  call.database.Run("REPLACE INTO subscription_heirs (game, player, heir, before) VALUES (?, ?, ?, ?)",
                    call.game, player, heir, way);
}

void GivenUpGames::GoesOn(ServerCall& call, const std::string& player, std::string_view account) {
  const std::string left = Step(player, account);
  call.database.Run(
      "UPDATE subscriptions SET player = ?, before = substr(before, 1, instr(before, ?) - 1)"
      " WHERE game = ? AND instr(before, ?) > 0",
      player, left, call.game, left);
  call.database.Run("DELETE FROM subscription_heirs WHERE game = ? AND player = ?", call.game,
                    player);
}

void GivenUpGames::TakeLateTickets(ServerCall& call) {
  const auto finds = [&](std::string_view table, const std::string& player) {
    return !call.database
                .Run(Concat("SELECT 1 FROM ", table, " WHERE game = ? AND player = ?"), call.game,
                     player)
                .empty();
  };
  if (finds("subscription_heirs", call.player)) return;  // they come to his heir
  for (const Game& game : AllBefore(call))
    // Whoever still plays there has bought it for himself.
    if (!finds("devices", game.player)) PassTickets(call, game.player, call.player, game.way);
}
