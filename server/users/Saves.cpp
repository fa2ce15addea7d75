#include "server/users/Saves.h"

#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>

static const Tables kSaves(
    "saves",
    {"CREATE TABLE saves (game TEXT, player TEXT, name TEXT, copy TEXT,"
     " PRIMARY KEY (game, player))",
     // Since that copy came, from 1 on. Each has the name of the save that it leads to.
     "CREATE TABLE save_changes (game TEXT, player TEXT, name TEXT, changes TEXT, part INTEGER,"
     " PRIMARY KEY (game, player, part))"},
    6);

static bool IsTooMuch(const std::string& values) {
  constexpr size_t kLongest = 4'000'000;
  constexpr int64_t kMostCommas = 100'000;  // reading costs time with every value
  return values.size() > kLongest || std::ranges::count(values, ',') > kMostCommas;
}

// Nothing that a game sends is kept unless one can begin with it.
static bool IsPlayable(const Json& copy) {
  const Json& numbers = copy["whole"];
  return numbers["player_client_created"].Int() > 0 &&
         Users::LevelOf(Json().Set("level", numbers["player_level"])) > 0;
}

Saves::Saves(ServerCall& call) : call_(call) {
  for (const auto& row : call.database.Run(
           "SELECT name, '', 0 AS part FROM saves WHERE game = ? AND player = ? UNION ALL"
           " SELECT name, changes, part FROM save_changes WHERE game = ? AND player = ?"
           " ORDER BY part",
           call.game, call.player, call.game, call.player)) {
    if (row[2] != ToText(parts_.size())) break;  // one was lost with a damaged database
    name_ = row[0];
    parts_.push_back(row[1]);
  }
}

// What has changed, by kind of value; null: it is gone.
static Json With(Json copy, const Json& changes) {
  for (const auto& [kind, values] : changes.Members())
    for (const auto& [key, value] : values.Members())
      if (!value.IsNull())
        copy.Edit(kind).Set(key, value);
      else if (copy[kind].Has(key))
        copy.Edit(kind).Remove(key);
  return copy;
}

Json Saves::Joined() const {
  const auto copy = call_.database.Column("SELECT copy FROM saves WHERE game = ? AND player = ?",
                                          call_.game, call_.player);
  Json joined = Json::Parse(copy[0]).value_or(Json());
  for (const std::string& changes : parts_)
    joined = With(std::move(joined), Json::Parse(changes).value_or(Json()));
  return joined;
}

// Changes are joined with the copy only when there are many. So they cost the same, however long
// that is.
Saves::Taken Saves::Take() {
  constexpr size_t kLongestName = 200, kMostParts = 50, kMostChanged = 100'000;
  const Json& sent = call_.body["save"];
  const bool isWhole = !sent.Has("changes");
  const std::string name = sent["name"].Text(), text = sent[isWhole ? "copy" : "changes"].Text();
  if (name.empty() || name.size() > kLongestName || IsTooMuch(text) || !(isWhole || any()))
    return Taken::kNo;
  const Json news = Json::Parse(text).value_or(Json());
  static const Json playable =
      Json().Set("whole", Json().Set("player_client_created", 1).Set("player_level", 1));
  if (!news.IsObject() || !IsPlayable(isWhole ? news : With(playable, news))) return Taken::kNo;
  if (any() && std::ranges::count(sent["builds_on"], Json(name_)) == 0) return Taken::kJoinFirst;
  if (isWhole || parts_.size() > kMostParts ||
      Join(parts_, "").size() + text.size() > kMostChanged) {
    const Json copy = isWhole ? news : With(Joined(), news);
    const std::string whole = copy.Write();
    if (!IsPlayable(copy) || IsTooMuch(whole)) return Taken::kNo;
    Forget(call_);
    call_.database.Run("INSERT INTO saves (game, player, name, copy) VALUES (?, ?, ?, ?)",
                       call_.game, call_.player, name, whole);
  } else {
    call_.database.Run("REPLACE INTO save_changes VALUES (?, ?, ?, ?, ?)", call_.game, call_.player,
                       name, text, parts_.size());
  }
  return Taken::kYes;
}

Json Saves::ToJoin() const {
  return any() ? Json().Set("name", name_).Set("copy", Joined().Write()) : Json();
}

void Saves::Forget(ServerCall& call) {
  for (const char* const table : {"saves", "save_changes"})
    call.database.Run(Concat("DELETE FROM ", table, " WHERE game = ? AND player = ?"), call.game,
                      call.player);
}
