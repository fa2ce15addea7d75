#include "server/limits/Limits.h"

#include "server/Tables.h"
#include "server/people/People.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace {

constexpr int64_t kHours = 60 * 60, kDays = 24 * kHours;
constexpr int64_t kUnlimited = std::numeric_limits<int64_t>::max();

// Whose deeds add up: those of one player towards one other, of one towards all, of all towards
// one.
enum Whose { kOneToOne, kOneToAll, kAllToOne };

struct LimitRule {
  std::string_view deed;
  Whose whose;
  int64_t seconds, times;  // no more often within that time
  int64_t amount = kUnlimited;
  bool inScores = false;  // then the amount is for a game whose levels earn the usual
};

// An honest game stays below these, or loses nothing by them.
constexpr LimitRule kLimitRules[] = {
    {"raid a forest", kOneToOne, kHours, 1},
    {"raid a forest", kAllToOne, kDays, 3},
    {"attack a forest", kOneToOne, kHours, 1},
    {"attack a forest", kOneToAll, kDays, 200},
    {"attack a forest", kAllToOne, kDays, 6},
    {"fell a tree", kAllToOne, kDays, 3},
    {"raid a bank", kOneToOne, kHours, 1},
    {"raid a bank", kOneToAll, kDays, 200},
    {"raid a bank", kAllToOne, kDays, 3},

    // In coins or gems, as the game charges them: more than the largest pack of the store holds.
    {"raise a multiplier", kOneToAll, kDays, kUnlimited, 10'000},
    {"earn club points", kOneToAll, kDays, kUnlimited, 200'000, true},
    {"score in an event", kOneToOne, kDays, kUnlimited, 200'000, true},
    {"found a club", kOneToAll, kDays, 5},
    {"join a club", kOneToAll, kDays, 20},
    {"invite to a club", kOneToOne, kDays, 2},
    {"invite to a club", kOneToAll, kDays, 50},
    {"talk in a club", kOneToAll, kHours / 6, 30},

    // A code has five digits. Beyond what all together may guess, it takes two.
    {"guess a code", kOneToAll, kHours / 4, 5},
    {"guess at an address", kAllToOne, kDays, 50},

    {"copy a game", kOneToAll, 30 * kDays, 2},

    {"recruit", kAllToOne, kDays, 50},
    {"challenge friends", kOneToAll, kDays, 100},
    {"answer a challenge", kAllToOne, 30 * kDays, 100},
    {"win entries", kOneToAll, kDays, 200},
};

// Deeds of one minute share a row. `until`: from when on it no longer matters.
const Tables kLimitTables(
    "limits",
    {"CREATE TABLE deeds (game TEXT, deed TEXT, doer TEXT, other TEXT, minute INTEGER, at INTEGER,"
     " times INTEGER, amount INTEGER, until INTEGER,"
     " PRIMARY KEY (game, deed, doer, other, minute)) WITHOUT ROWID;"
     "CREATE INDEX deeds_by_other ON deeds (game, deed, other);"
     "CREATE INDEX deeds_by_end ON deeds (until)"});

int64_t SecondsKept(std::string_view deed) {
  int64_t seconds = 0;
  for (const LimitRule& rule : kLimitRules)
    if (rule.deed == deed) seconds = std::max(seconds, rule.seconds);
  if (seconds == 0) throw std::logic_error(Concat("There is no rule for: ", deed));
  return seconds;
}

// A clock that was set back leaves deeds in the future. They count only as long as others do.
int64_t LeftBy(ServerCall& call, const LimitRule& rule, const std::string& doer,
               const std::string& other) {
  constexpr const char* kWhere[] = {"doer = ? AND other = ?", "doer = ? AND ? != ' '",
                                    "? != ' ' AND other = ?"};
  const int64_t now = call.now.unixSeconds();
  const auto sums = call.database.Run(
      Concat("SELECT ifnull(sum(times), 0), ifnull(sum(amount), 0) FROM deeds WHERE game = ?"
             " AND deed = ? AND ",
             kWhere[rule.whose], " AND at > ? AND at < ?"),
      call.game, rule.deed, doer, other, now - rule.seconds, now + rule.seconds);
  if (Json(sums[0][0]).Long() >= rule.times) return 0;
  if (rule.amount == kUnlimited) return kUnlimited;
  const double worth = rule.inScores ? std::max(People::WorthOfALevel(call), 1.) : 1;
  const auto most = static_cast<int64_t>(static_cast<double>(rule.amount) * worth);
  return std::max<int64_t>(most - Json(sums[0][1]).Long(), 0);
}

int64_t LeftNow(ServerCall& call, std::string_view deed, const std::string& doer,
                const std::string& other) {
  int64_t left = kUnlimited;
  for (const LimitRule& rule : kLimitRules)
    if (rule.deed == deed && left > 0) left = std::min(left, LeftBy(call, rule, doer, other));
  return left;
}

}  // namespace

bool Limits::May(ServerCall& call, std::string_view deed, const std::string& doer,
                 const std::string& other, int64_t amount) {
  if (LeftNow(call, deed, doer, other) < amount) return false;
  Note(call, deed, doer, other, amount, call.now);
  return true;
}

int64_t Limits::Part(ServerCall& call, std::string_view deed, const std::string& doer,
                     const std::string& other, int64_t amount) {
  const int64_t part = std::min(amount, LeftNow(call, deed, doer, other));
  if (part < 1) return 0;
  Note(call, deed, doer, other, part, call.now);
  return part;
}

bool Limits::Allows(ServerCall& call, std::string_view deed, const std::string& doer,
                    const std::string& other) {
  return LeftNow(call, deed, doer, other) > 0;
}

int Limits::MinutesUntil(ServerCall call, std::string_view deed, const std::string& doer,
                         const std::string& other) {
  int minutes = 0;
  for (; !Allows(call, deed, doer, other); ++minutes) call.now += TimeSpan::FromMinutes(1);
  return minutes;
}

void Limits::PassOn(ServerCall& call, std::string_view deed, const std::string& doer,
                    const std::string& heir) {
  call.database.Run(
      "INSERT INTO deeds SELECT game, deed, ?, other, minute, at, times, amount, until FROM deeds"
      " WHERE game = ? AND deed = ? AND doer = ?",
      heir, call.game, deed, doer);
}

void Limits::Note(ServerCall& call, std::string_view deed, const std::string& doer,
                  const std::string& other, int64_t amount, DateTime at) {
  const int64_t now = call.now.unixSeconds(), time = at.unixSeconds(), kept = SecondsKept(deed);
  call.database.Run("DELETE FROM deeds WHERE until < ? OR until > ?", now, now + 62 * kDays);
  if (time + kept <= now) return;
  call.database.Run(
      "INSERT INTO deeds VALUES (?, ?, ?, ?, ?, ?, 1, ?, ?) ON CONFLICT DO UPDATE SET"
      " at = max(at, excluded.at), times = times + 1, amount = amount + excluded.amount,"
      " until = max(until, excluded.until)",
      call.game, deed, doer, other, time / 60, time, amount, time + kept);
}
