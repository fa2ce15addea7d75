#include "server/SettledOrders.h"

#include "engine/data/Log.h"
#include "server/Tables.h"
#include "server/users/Users.h"

static const Tables kOrdersTables(
    "orders",
    {"CREATE TABLE orders (game TEXT, player TEXT, id TEXT, answer TEXT, time INTEGER,"
     " PRIMARY KEY (game, player, id));"
     "CREATE INDEX orders_by_age ON orders (game, player)"},
    3);

// A route that fails refuses, too: the player is given his price back.
static Json Try(ServerCall& call, Route::WithRecords answer) {
  call.database.Run("SAVEPOINT before_order");
  try {
    return answer(call);
  } catch (const std::exception& error) {
    Log::Error("An order failed: ", error.what());
    call.database.Run("ROLLBACK TO before_order");
    call.kept.clear();
    return call.Refuse(500);
  }
}

Json SettledOrders::Settle(ServerCall& call, Route::WithRecords answer) {
  // The latest of each player: others can't push his out. A device may lie in a drawer for months.
  constexpr int kKeptOrders = 5000;
  constexpr std::string_view kOutcome = "outcome";
  constexpr size_t kLongestId = 300, kLongestAnswer = 50'000;
  const std::string id = call.body["order_id"].Text(call.query["order_id"].Text());
  if (id.empty() || id.size() > kLongestId || Users::Find(call, call.player).IsNull())
    return answer(call);
  const auto known =
      call.database.Run("SELECT answer FROM orders WHERE game = ? AND player = ? AND id = ?",
                        call.game, call.player, id);
  if (!known.empty()) {
    const Json kept = Json::Parse(known[0][0]).value_or(Json());
    if (!kept.Has(kOutcome)) return kept;
    call.outcome = kept[kOutcome];
    return answer(call);
  }

  const std::string game = call.game, player = call.player;  // the answer may be about another's
  const Json given = Try(call, answer);
  const std::string text =
      (call.outcome.IsNull() ? given : Json().Set(kOutcome, call.outcome)).Write();
  if (text.size() > kLongestAnswer) return given;  // no order has one
  call.database.Run("INSERT INTO orders VALUES (?, ?, ?, ?, ?)", game, player, id, text,
                    call.now.unixSeconds());
  call.database.KeepLatest(kKeptOrders, "orders", game, player);
  return given;
}
