// Errors that games report are kept as they came, for people to read in the database.
#include "server/Route.h"
#include "server/Secrets.h"
#include "server/Tables.h"

namespace {

const Tables kErrorsTables("errors",
                           {"CREATE TABLE IF NOT EXISTS errors (time TEXT, user TEXT, report TEXT)",
                            "ALTER TABLE errors ADD COLUMN game TEXT DEFAULT 'Lexomire'"});

const Route kReport("POST", "/api/errors", [](ServerCall& call) {
  call.database.Run("INSERT INTO errors (game, time, user, report) VALUES (?, ?, ?, ?)", call.game,
                    call.now, call.player, WithoutSecrets(call.body));
  return Success();
});

}  // namespace
