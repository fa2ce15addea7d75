// Each player's library: the books earned and bought, in the order in which they came, and the one
// that the next finished book of levels will give. The catalogue is the game's own.
#include "server/Route.h"
#include "server/Tables.h"
#include "server/users/Users.h"

namespace {

const Tables kLibrariesTables(
    "library", {"CREATE TABLE library_books (game TEXT, player TEXT, sku TEXT, source TEXT,"
                " report TEXT);"
                "CREATE INDEX library_owners ON library_books (game, player);"
                "CREATE TABLE library_targets (game TEXT, player TEXT, sku TEXT,"
                " PRIMARY KEY (game, player))"});

// The statement's first two values are game and player.
template <class... Values>
Database::Rows Run(ServerCall& call, std::string_view sql, const Values&... values) {
  return call.database.Run(sql, call.game, call.player, values...);
}

Json Library(ServerCall& call) {
  Json completed = Json::EmptyArray(), purchased = Json::EmptyObject();
  std::string current;
  for (const auto& row : Run(call,
                             "SELECT sku, source FROM library_books"
                             " WHERE game = ? AND player = ? ORDER BY rowid")) {
    row[1] == "completed" ? completed.Add(row[0])
                          : purchased.Set(row[0], purchased[row[0]].Int() + 1);
  }
  for (const auto& row : Run(call, "SELECT sku FROM library_targets WHERE game = ? AND player = ?"))
    current = row[0];
  return Success().Set(
      "library",
      Json().Set("completed", completed).Set("purchased", purchased).Set("current", current));
}

const Route kReadLibrary("GET", "/api/word/libraries/{player}", [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse(404);
  return Library(call);
});

// A report whose "report_id" is known changes nothing: games send again what they got no answer to.
const Route kAdd("POST", "/api/word/libraries/{player}/skus", [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse(404);
  const std::string source = call.body["source"].Text(), report = call.body["report_id"].Text();
  if (source != "completed" && source != "purchased") return call.Refuse(400);
  if (!report.empty() &&
      !Run(call, "SELECT 1 FROM library_books WHERE game = ? AND player = ? AND report = ?", report)
           .empty())
    return Success();

  constexpr size_t kLongestSku = 200, kMostBooks = 5'000;  // far more than there are
  size_t books = Run(call, "SELECT 1 FROM library_books WHERE game = ? AND player = ?").size();
  const Json skus = call.body.Has("sku") ? Json().Add(call.body["sku"]) : call.body["skus"];
  for (const Json& sku : skus) {
    if (sku.Text().empty() || sku.Text().size() > kLongestSku || ++books > kMostBooks) continue;
    Run(call, "INSERT INTO library_books VALUES (?, ?, ?, ?, ?)", sku.Text(), source, report);
    if (source == "completed")  // the choice of the next one may have come first
      Run(call, "DELETE FROM library_targets WHERE game = ? AND player = ? AND sku = ?",
          sku.Text());
  }
  return Success();
});

const Route kChoose("POST", "/api/word/libraries/{player}/current", [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse(404);
  Run(call, "INSERT OR REPLACE INTO library_targets VALUES (?, ?, ?)", call.body["sku"].Text());
  return Library(call);
});

}  // namespace
