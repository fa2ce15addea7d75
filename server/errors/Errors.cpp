// Errors that games report are kept as they came, for people to read in the database.
#include "server/Route.h"
#include "server/Secrets.h"
#include "server/Tables.h"

namespace {

const Tables kErrorsTables("errors",
                           {"CREATE TABLE errors (time TEXT, user TEXT, report TEXT, game TEXT)"},
                           2);

constexpr int kKeptErrors = 2'000;  // the latest, of all games together
constexpr size_t kLongestReport = 50'000;

const Route kReport("POST", "/api/errors", [](ServerCall& call) {
  const std::string report = WithoutSecrets(call.body).Write();
  if (report.size() > kLongestReport) return call.Refuse(413);
  call.database.Run("INSERT INTO errors (game, time, user, report) VALUES (?, ?, ?, ?)", call.game,
                    call.now, call.player.substr(0, 200), report);
  call.database.Run("DELETE FROM errors WHERE rowid <= (SELECT max(rowid) FROM errors) - ?",
                    kKeptErrors);
  return Success();
});

}  // namespace
