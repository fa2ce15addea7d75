#include "server/users/Saves.h"

#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>

static const Tables kSaves("saves",
                           {"CREATE TABLE saves (game TEXT, player TEXT, name TEXT, copy TEXT,"
                            " PRIMARY KEY (game, player))"},
                           6);

// Nothing that a game sends is kept unless one can begin with it.
static bool IsPlayable(const std::string& copy) {
  constexpr int64_t kMostCommas = 100'000;  // reading costs time with every value
  if (std::ranges::count(copy, ',') > kMostCommas) return false;
  const Json numbers = Json::Parse(copy).value_or(Json())["whole"];
  return numbers["player_client_created"].Int() > 0 &&
         Users::LevelOf(Json().Set("level", numbers["player_level"])) > 0;
}

Saves::Saves(ServerCall& call) : call_(call) {
  const auto kept = call.database.Run("SELECT name, copy FROM saves WHERE game = ? AND player = ?",
                                      call.game, call.player);
  if (!kept.empty()) name_ = kept[0][0], copy_ = kept[0][1];
}

Saves::Taken Saves::Take() {
  constexpr size_t kLongestName = 200;
  const Json& sent = call_.body["save"];
  const std::string name = sent["name"].Text(), copy = sent["copy"].Text();
  if (name.empty() || name.size() > kLongestName || !IsPlayable(copy)) return Taken::kNo;
  if (any() && std::ranges::count(sent["builds_on"], Json(name_)) == 0) return Taken::kJoinFirst;
  name_ = name;
  copy_ = copy;
  call_.database.Run("REPLACE INTO saves (game, player, name, copy) VALUES (?, ?, ?, ?)",
                     call_.game, call_.player, name, copy);
  return Taken::kYes;
}

Json Saves::ToJoin() const {
  return any() ? Json().Set("name", name_).Set("copy", copy_) : Json();
}

void Saves::Forget(ServerCall& call) {
  call.database.Run("DELETE FROM saves WHERE game = ? AND player = ?", call.game, call.player);
}
