// The test server: keeps the records and screenshots of the test bot, and shows them to whoever
// wants to know how a run went.

#include "server/Route.h"
#include "server/Secrets.h"
#include "server/Tables.h"

namespace {

constexpr int kKeptEvents = 20'000, kKeptPictures = 50;  // the latest, of all games together

// Neither table has a key of its own: the order of arrival, and what is dropped as too old, go by
// SQLite's rowid.
const Tables kAutomatedTestsTables(
    "testbot",
    {"CREATE TABLE bot_events (game TEXT, batch INTEGER, name TEXT, record TEXT);"
     "CREATE TABLE bot_pictures (game TEXT, time TEXT, tag TEXT, png TEXT)"},
    2);

// Without an access value in the settings nobody is admitted; otherwise a call that leaves out
// "valid" would match the empty text.
bool Admits(ServerCall& call, std::string_view valid) {
  const std::string access = call.Settings("testtools")["accessValue"].Text();
  return !access.empty() && valid == access;
}

const Route kEvents("POST", "/api/automated_tests/events", [](ServerCall& call) {
  if (!Admits(call, call.body["valid"].Text())) return call.Refuse(403);
  constexpr size_t kMostEvents = 5'000;  // of one batch
  if (!call.body["events"].IsArray() || call.body["events"].size() > kMostEvents)
    return call.Refuse(400);
  // Taken once, before the loop, so that all records of this call share it. The numbers run across
  // all games, so those of one game may have gaps; an empty table gives 1.
  const std::string batch =
      call.database.Run("SELECT ifnull(max(batch), 0) + 1 FROM bot_events")[0][0];
  for (const Json& record : call.body["events"]) {
    call.database.Run("INSERT INTO bot_events VALUES (?, ?, ?, ?)", call.game, batch,
                      record["event_name"].Text(), WithoutSecrets(record));
  }
  // With 20,500 as the highest rowid, those up to 500 go. The highest always stays, so new rows go
  // on counting from it. A batch has at most 5,000 records and cannot push out its own.
  call.database.Run("DELETE FROM bot_events WHERE rowid <= (SELECT max(rowid) FROM bot_events) - ?",
                    kKeptEvents);
  return Success();
});

const Route kScreenshot("POST", "/api/automated_tests/screenshots", [](ServerCall& call) {
  if (!Admits(call, call.form["valid"])) return call.Refuse(403);
  const std::string& png = call.form["fileUpload"];
  if (!png.starts_with("\x89PNG")) return call.Refuse(400);
  // The column holds text and a PNG has zero bytes, hence Base64; the picture route turns it back.
  call.database.Run("INSERT INTO bot_pictures VALUES (?, ?, ?, ?)", call.game,
                    call.form["actionTimestamp"], call.form["uniqueTag"], ToBase64(png));
  call.database.Run(
      "DELETE FROM bot_pictures WHERE rowid <= (SELECT max(rowid) FROM bot_pictures) - ?",
      kKeptPictures);
  return Success();
});

// ---- for those who look into it ----

const Route kSummary("GET", "/local/bot", [](ServerCall& call) {
  Json events = Json::EmptyObject(), pictures = Json::EmptyArray();
  const auto number = [](const std::string& text) { return Json(text).Long(); };
  for (const auto& row : call.database.Run(
           "SELECT name, count(*) FROM bot_events WHERE game = ? GROUP BY name", call.game))
    events.Set(row[0], number(row[1]));
  for (const auto& row : call.database.Run(
           "SELECT time, tag FROM bot_pictures WHERE game = ? ORDER BY rowid", call.game))
    pictures.Add(Json().Set("timestamp", number(row[0])).Set("unique_tag", row[1]));
  // Counts only batches that still have records here, so the number can fall as old ones are
  // dropped, also through the events of other games.
  const auto batches =
      call.database.Run("SELECT count(DISTINCT batch) FROM bot_events WHERE game = ?", call.game);
  return Json()
      .Set("batches", number(batches[0][0]))
      .Set("events", events)
      .Set("pictures", pictures);
});

// All, or with "?name=auto_errors" those of one name.
const Route kRecords("GET", "/local/bot/events", [](ServerCall& call) {
  Json records = Json::EmptyArray();
  // An empty name is in the list for every row and so selects all; any other matches only rows of
  // that name.
  for (const auto& row : call.database.Run(
           "SELECT record FROM bot_events WHERE game = ? AND ? IN ('', name) ORDER BY rowid",
           call.game, call.query["name"].Text()))
    records.Add(Json::Parse(row[0]).value_or(Json()));
  return records;
});

// The last one, or with "?tag=..." that of one report.
const Route kAutomatedTestsPicture("GET", "/local/bot/picture", [](ServerCall& call) {
  const auto rows = call.database.Run(
      "SELECT png FROM bot_pictures WHERE game = ? AND ? IN ('', tag) ORDER BY rowid DESC LIMIT 1",
      call.game, call.query["tag"].Text());
  if (rows.empty()) return call.Refuse(404);
  call.contentType = "image/png";
  // A picture that cannot be decoded is answered as empty, not refused.
  return Json(FromBase64(rows[0][0]).value_or(""));
});

}  // namespace
