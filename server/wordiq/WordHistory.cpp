// The words that each player has found, for the Word IQ.
#include "server/Route.h"
#include "server/Tables.h"
#include "server/users/Users.h"

namespace {

const Tables kWordHistoryTables("wordiq",
                                {"CREATE TABLE found_words (game TEXT, player TEXT, word TEXT,"
                                 " UNIQUE (game, player, word))"});

constexpr int kMostFoundWords = 50'000;  // more than there are to find

// Takes the "words" that come, if any; without them it tells all that it has.
const Route kExchange("PUT", "/api/word/word_iq", [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse(404);
  if (call.body["words"].IsArray())
    call.database.Run(
        "INSERT OR IGNORE INTO found_words SELECT ?, ?, value FROM json_each(?)"
        " WHERE type = 'text' AND length(CAST(value AS BLOB)) <= 64 LIMIT max(0, ? -"
        " (SELECT count(*) FROM found_words WHERE game = ? AND player = ?))",
        call.game, call.player, call.body["words"], kMostFoundWords, call.game, call.player);
  if (call.body.Has("words")) return Success();

  return Success().Set(
      "word_history",
      JsonList(call.database.Column(
          "SELECT word FROM found_words WHERE game = ? AND player = ? ORDER BY rowid", call.game,
          call.player)));
});

}  // namespace
