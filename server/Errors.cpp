// Errors that games report are kept as they came, for people to read in the database.
#include "engine/data/Clock.h"
#include "server/GameServer.h"

namespace {

const Table kTable("CREATE TABLE IF NOT EXISTS errors (time TEXT, user TEXT, report TEXT)");

const Route kReport("POST", "/api/errors", [](ServerCall& call) {
  call.database.Run("INSERT INTO errors VALUES (?, ?, ?)", Clock::utcNow(),
                    call.body["user_id"].Text(), call.body);
  return Json().Set("success", true);
});

}  // namespace
