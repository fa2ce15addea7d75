/*
 * Keeps the homes of all games in one table, a row for each game and player, with the record as
 * JSON text. Lookups share one SELECT bound to the call's game. Settle makes a home for a known
 * user who has none. A Home is a copy, so changes to it last only after Save.
 */
#include "server/raids/Homes.h"

#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

const Tables kHomesTables(
    "raid homes",
    {"CREATE TABLE raid_homes (game TEXT, id INTEGER, player TEXT, record TEXT,"
     " PRIMARY KEY (game, id), UNIQUE (game, player));"
     "CREATE INDEX raid_homes_by_change ON raid_homes (game)"},
    2);

constexpr std::string_view kSelect = "SELECT id, player, record FROM raid_homes WHERE game = ?";

// Relies on the column order of kSelect. A record that does not parse reads as an empty object.
Home Read(const std::vector<std::string>& row) {
  return {Json(row[0]).Int(), row[1], Json::Parse(row[2]).value_or(Json::EmptyObject())};
}

std::optional<Home> First(const Database::Rows& rows) {
  return rows.empty() ? std::nullopt : std::optional(Read(rows[0]));
}

// From the time, so that a server that has lost its records gives no number out a second time.
int NextId(ServerCall& call) {
  const auto highest =
      call.database.Run("SELECT max(id) FROM raid_homes WHERE game = ?", call.game);
  // Moves on by one every ten seconds: 1,700,000,000 seconds give 170,000,000. A second home
  // within the same ten seconds gets the highest number plus one.
  const int byTime = static_cast<int>(call.now.unixSeconds() / 10 % 1'000'000'000);
  return std::max({Homes::kFirstId, Json(highest[0][0]).Int() + 1, byTime});
}

}  // namespace

std::optional<Home> Homes::Settle(ServerCall& call, const Json& fresh) {
  if (const auto home = OfCaller(call)) return home;
  if (Users::Find(call, call.player).IsNull()) return std::nullopt;
  const Home home{NextId(call), call.player, fresh};
  Save(call, home);
  return home;
}

std::optional<Home> Homes::OfCaller(ServerCall& call) {
  return OfPlayer(call, call.player);
}

std::optional<Home> Homes::OfPlayer(ServerCall& call, const std::string& player) {
  return First(call.database.Run(Concat(kSelect, " AND player = ?"), call.game, player));
}

std::optional<Home> Homes::Own(ServerCall& call, std::string_view id) {
  const auto home = OfCaller(call);
  return home && ToText(home->id) == id ? home : std::nullopt;
}

std::optional<Home> Homes::Find(ServerCall& call, int id) {
  return First(call.database.Run(Concat(kSelect, " AND id = ?"), call.game, id));
}

std::vector<Home> Homes::All(ServerCall& call) {
  std::vector<Home> homes;
  constexpr int kMostHomes = 300;
  // The inner query picks the homes saved last, the outer one puts them in order of number.
  for (const auto& row : call.database.Run(
           Concat("SELECT * FROM (", kSelect, " ORDER BY rowid DESC LIMIT ?)", " ORDER BY id"),
           call.game, kMostHomes))
    homes.push_back(Read(row));
  return homes;
}

void Homes::Save(ServerCall& call, const Home& home) {
  // Replacing deletes the old row and inserts one with a new rowid, which is what lets All find
  // the latest changes.
  call.database.Run("INSERT OR REPLACE INTO raid_homes VALUES (?, ?, ?, ?)", call.game, home.id,
                    home.player, home.record);
}
