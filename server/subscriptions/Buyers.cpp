/*
 * Makes and looks up the names for store orders, and adds the caller's to each sync answer.
 * NewName only builds a name and stores nothing.
 */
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

std::string Buyers::NewName(ServerCall& call, const std::string& player) {
  return Concat(player, kMark, call.database.NewId());
}

std::vector<std::string> Buyers::Names(ServerCall& call) {
  std::vector<std::string> names = call.database.Column(
      "SELECT name FROM buyers WHERE game = ? AND (player = ? OR origin = ?)"
      " ORDER BY player = origin DESC, rowid DESC",
      call.game, call.player, call.player);
  // A caller whose own id has no row still gets it, in front, so the list is never empty.
  if (std::ranges::count(names, call.player) == 0) names.insert(names.begin(), call.player);
  return names;
}

void Buyers::Know(ServerCall& call, const std::string& name) {
  // Without a mark the whole name is the player's id; "abc~7" gives "abc".
  const std::string player = name.substr(0, name.find(kMark));
  call.database.Run("INSERT OR IGNORE INTO buyers VALUES (?, ?, ?, ?, '', 0)", call.game, name,
                    player, player);
}
