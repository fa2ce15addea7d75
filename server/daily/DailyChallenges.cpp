// The daily challenge: each player's best stars of every morning and evening, the zoo tiles won and
// when the gifts of week and month were taken. Days are the player's own, by the time zone that the
// game sends. The economy is "daily.json".
#include "server/Route.h"
#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

constexpr std::string_view kAddress = "/api/word/daily_challenges/1";
constexpr std::string_view kWeekGift = "last_weekly_collected";
constexpr std::string_view kMonthGift = "last_monthly_collected";
constexpr int kMostStars = 3;
constexpr std::string_view kMonthlyTiles[] = {
    "Monkey", "Rabbit", "Ant",   "Snake", "Beaver", "Snail",   "Flamingo", "Woodpecker", "Horse",
    "Lizard", "Fox",    "Moose", "Pig",   "Goat",   "Rooster", "Bat",      "Squirrel",   "Rat"};

// Days and times are local ones, written so that they sort.
const Tables kDailyChallengesTables(
    "daily", {"CREATE TABLE daily_stars (game TEXT, player TEXT, day TEXT, period TEXT,"
              " stars INTEGER, PRIMARY KEY (game, player, day, period));"
              "CREATE TABLE daily_tiles (game TEXT, player TEXT, tile TEXT, month TEXT,"
              " PRIMARY KEY (game, player, tile));"
              "CREATE TABLE daily_gifts (game TEXT, player TEXT, gift TEXT, taken TEXT,"
              " PRIMARY KEY (game, player, gift))"});

std::string Written(DateTime day) {
  return day.Format("yyyy-MM-dd");
}

// Zones of half hours, and clocks that are a little off, have their midnight beside the one that
// the whole hours tell: within an hour of it, the game's own date counts.
DateTime DayOf(const ServerCall& call, const Json& asked) {
  const TimeSpan hour = TimeSpan::FromHours(1);
  DateTime now = call.now + TimeSpan::FromHours(std::clamp(asked["timezone"].Int(), -12, 14));
  FromText(asked["hack_time"].Text(), now);
  for (const DateTime near : {now - hour, now + hour})
    if (Written(near) == asked["today"].Text()) return near.date();
  return now.date();
}

// One player's records, as they stand on the day of a call.
struct Records {
  Records(ServerCall& call, const Json& asked) : call(call) {
    today = DayOf(call, asked);
    week = today.AddDays(-static_cast<int>(today.dayOfWeek()));
    month = DateTime(today.year(), today.month(), 1);
    daysInMonth = DateTime::DaysInMonth(today.year(), today.month());
  }

  // The statement's first two values are game and player.
  template <class... Values>
  Database::Rows Run(std::string_view sql, const Values&... values) const {
    return call.database.Run(sql, call.game, call.player, values...);
  }

  void Raise(DateTime day, std::string_view period, int stars) const {
    Run("INSERT INTO daily_stars VALUES (?, ?, ?, ?, ?)"
        " ON CONFLICT DO UPDATE SET stars = max(stars, excluded.stars)",
        Written(day), period, std::min(stars, kMostStars));
  }

  void MakePerfect(DateTime first, int days) const {
    for (int i = 0; i < days; ++i)
      for (const char* period : {"m", "e"}) Raise(first.AddDays(i), period, kMostStars);
  }

  void Own(std::string_view tile) const {
    if (std::ranges::count(kMonthlyTiles, tile))
      Run("INSERT OR IGNORE INTO daily_tiles VALUES (?, ?, ?, ?)", tile, Written(month));
  }

  void NoteGift(std::string_view gift, const Json& text) const {
    if (DateTime time; FromText(text.Text(), time))
      Run("INSERT INTO daily_gifts VALUES (?, ?, ?, ?)"
          " ON CONFLICT DO UPDATE SET taken = max(taken, excluded.taken)",
          gift, time.Format("yyyy-MM-dd HH:mm:ss"));
  }

  // The days of a week or month, numbered from `firstNumber`, and its gift.
  Json History(DateTime first, int days, int firstNumber, std::string_view gift) const {
    Json history = Json::EmptyObject();
    for (const auto& row : Run("SELECT day, period, stars FROM daily_stars WHERE game = ? AND"
                               " player = ? AND day >= ? AND day < ? ORDER BY day, period DESC",
                               Written(first), Written(first.AddDays(days)))) {
      DateTime day;
      FromText(row[0], day);
      history.Edit(ToText(firstNumber + (day - first).days())).Set(row[1], Json(row[2]).Int());
    }
    for (const auto& row :
         Run("SELECT taken FROM daily_gifts WHERE game = ? AND player = ? AND gift = ?", gift))
      history.Set(gift, row[0]);
    return history;
  }

  Json Answer() const {
    Json tiles = Json::EmptyArray();
    for (const auto& row :
         Run("SELECT tile FROM daily_tiles WHERE game = ? AND player = ? ORDER BY rowid"))
      tiles.Add(row[0]);
    return Success()
        .Set("economy", call.Settings("daily"))
        .Set("month_data", History(month, daysInMonth, 1, kMonthGift))
        .Set("week_data", History(week, 7, 0, kWeekGift))
        .Set("zoo_tile_data", Json().Set("collection", tiles));
  }

  ServerCall& call;
  DateTime today, week, month;  // where each begins
  int daysInMonth;
};

// An update may come late: its day is one of the month of its "today". A device may be a day ahead.
void TakeStars(const Records& records, const Json& update) {
  const int number = update["day"].Int(), stars = update["stars"].Int();
  DateTime made;
  if (!FromText(update["today"].Text(), made) || made > records.today) made = records.today;
  if (stars < 1 || number < 1 || number > DateTime::DaysInMonth(made.year(), made.month())) return;
  const DateTime day(made.year(), made.month(), number);
  if (day <= records.today.AddDays(1))
    records.Raise(day, update["period"].Text() == "m" ? "m" : "e", stars);
}

// {"stars": {"2027-03-10": {"m": 3, "e": 0}}, "tiles": ["Fox"]}: what the player's save holds,
// after an earlier state of this server was put back.
void TakeWon(const Records& records, const Json& won) {
  for (const Json& tile : won["tiles"]) records.Own(tile.Text());
  for (const auto& [text, best] : won["stars"].Members()) {
    DateTime day;
    if (!FromText(text, day) || day > records.today || day < records.month.AddDays(-7)) continue;
    for (const char* period : {"m", "e"})
      if (const int stars = best[period].Int(); stars > 0) records.Raise(day, period, stars);
  }
}

void TakeDebugSwitches(const Records& records, const Json& update) {
  if (update["reset_progress"].Bool()) {
    records.Run("DELETE FROM daily_stars WHERE game = ? AND player = ?");
    records.Run("DELETE FROM daily_tiles WHERE game = ? AND player = ?");
    records.Run("DELETE FROM daily_gifts WHERE game = ? AND player = ?");
  }
  if (update["reset_month_tile"].Bool())
    records.Run("DELETE FROM daily_tiles WHERE game = ? AND player = ? AND month = ?",
                Written(records.month));
  if (update["hack_collection"].Bool())
    for (const std::string_view tile : kMonthlyTiles) records.Own(tile);
  if (update["hack_month_stars"].Bool()) records.MakePerfect(records.month, records.daysInMonth);
  if (update["hack_week_stars"].Bool()) records.MakePerfect(records.week, 7);
  records.MakePerfect(records.month, std::min(update["fill_stars"].Int(), records.daysInMonth));
}

const Route kReadChallenges("GET", kAddress, [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse(404);
  return Records(call, call.query).Answer();
});

// The same update twice changes nothing: games send again what they got no answer to.
const Route kDailyChallengesUpdate("PUT", kAddress, [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse(404);
  const Records records(call, call.body);
  TakeStars(records, call.body);
  TakeWon(records, call.body["dc_won"]);
  records.Own(call.body["current_month_tile"].Text());
  for (const std::string_view gift : {kWeekGift, kMonthGift})
    records.NoteGift(gift, call.body[gift]);
  TakeDebugSwitches(records, call.body);
  return records.Answer();
});

}  // namespace
