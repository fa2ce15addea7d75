#include "server/SettledOrders.h"

#include "server/Tables.h"
#include "server/users/Users.h"

static const Tables kOrdersTables(
    "orders", {"CREATE TABLE orders (game TEXT, player TEXT, id TEXT, answer TEXT, time INTEGER,"
               " PRIMARY KEY (game, player, id))",
               // Clubs and events once kept their whole answers.
               "UPDATE orders SET answer = json_object('outcome', json_remove(answer, '$.myself',"
               " '$.tournament_info')) WHERE json_extract(answer, '$.myself') IS NOT NULL;"
               "UPDATE orders SET answer = '{\"outcome\":true}'"
               " WHERE json_extract(answer, '$.in_expire_interval') IS NOT NULL"});

Json SettledOrders::Settle(ServerCall& call, Route::WithRecords answer) {
  constexpr int kKeptOrders = 50;  // the latest of each player: others can't push his out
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
  Json given = answer(call);
  if (call.status != 200 || !given["success"].Bool(true)) return given;  // and may be tried again
  const std::string text =
      (call.outcome.IsNull() ? given : Json().Set(kOutcome, call.outcome)).Write();
  if (text.size() > kLongestAnswer) return given;  // no order has one
  call.database.Run("INSERT INTO orders VALUES (?, ?, ?, ?, ?)", game, player, id, text,
                    call.now.unixSeconds());
  call.database.Run(
      "DELETE FROM orders WHERE rowid IN (SELECT rowid FROM orders WHERE game = ? AND player = ?"
      " ORDER BY rowid DESC LIMIT -1 OFFSET ?)",
      game, player, kKeptOrders);
  return given;
}
