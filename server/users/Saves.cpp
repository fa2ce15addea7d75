#include "server/users/Saves.h"

#include "server/Tables.h"

#include <algorithm>

static const Tables kSaves("saves", {"CREATE TABLE saves (game TEXT, player TEXT, goes_on TEXT,"
                                     " number INTEGER, copy TEXT, PRIMARY KEY (game, player))",
                                     "ALTER TABLE saves ADD COLUMN times_sent INTEGER DEFAULT 0"});

static constexpr size_t kLongestCopy = 900'000;  // bytes
static constexpr int64_t kMostCommas = 100'000;  // a copy is read whenever it goes out

bool Saves::IsBehind(ServerCall& call) {
  const Json& sent = call.body["save"];
  if (sent["goes_on"].Text().empty()) return false;
  const auto kept = call.database.Run(
      "SELECT goes_on, number, times_sent FROM saves WHERE game = ? AND player = ?", call.game,
      call.player);
  if (kept.empty()) return false;
  if (kept[0][0] == sent["goes_on"].Text())
    return Json(kept[0][2]).Long() > sent["times_sent"].Long();
  const int64_t number = Json(kept[0][1]).Long(), beganWith = sent["began_with"].Long();
  return number != beganWith && (number > 0 || beganWith < 0);
}

void Saves::Keep(ServerCall& call) {
  const Json& sent = call.body["save"];
  const std::string name = sent["goes_on"].Text(), copy = sent["copy"].Text();
  constexpr size_t kLongestName = 100;
  if (name.empty() || name.size() > kLongestName || copy.empty() || copy.size() > kLongestCopy ||
      std::ranges::count(copy, ',') > kMostCommas)
    return;
  // Who has played for weeks without the rest has more to lose by it than to get back.
  constexpr int kCopiesOfWeeks = 300;
  const int timesSent = sent["times_sent"].Int(), before = sent["sent_before"].Int();
  const bool inPart = sent["began_with"].Int() < 0 && timesSent < int64_t{kCopiesOfWeeks} + before;
  const int step = inPart ? -1 : 1;
  // The first number is drawn, so that no device has begun with it under an earlier copy.
  call.database.Run(
      "INSERT INTO saves VALUES (?, ?, ?, ? * (2 + abs(random() % 1000000000)), ?, ?)"
      " ON CONFLICT DO UPDATE SET goes_on = excluded.goes_on,"
      " number = iif((number > 0) = (excluded.number > 0), number + ?, excluded.number),"
      " copy = excluded.copy, times_sent = excluded.times_sent",
      call.game, call.player, name, step, copy, timesSent, step);
}

void Saves::Forget(ServerCall& call, const std::string& player) {
  call.database.Run("DELETE FROM saves WHERE game = ? AND player = ?", call.game, player);
}

Json Saves::ToTakeOver(ServerCall& call, const std::string& player) {
  const auto kept = call.database.Run(
      "SELECT number, copy, goes_on, times_sent FROM saves WHERE game = ? AND player = ?",
      call.game, player);
  if (kept.empty()) return {};
  if (!Json::Parse(kept[0][1])) {  // damaged: whatever a device has is more
    Forget(call, player);
    return {};
  }
  return Json()
      .Set("number", kept[0][0])
      .Set("copy", kept[0][1])
      .Set("goes_on", kept[0][2])
      .Set("times_sent", kept[0][3]);
}
