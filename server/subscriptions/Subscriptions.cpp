// The golden and the silver ticket. The app store tells for whom one was bought, and when it is
// cancelled, and tells all again, as the server may have been set back to an earlier day; its weeks
// follow from the clock. The game asks for the state, and books the reward of each day.
#include "server/subscriptions/Subscriptions.h"

#include "server/Route.h"
#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>
#include <set>

namespace {

constexpr int64_t kDay = 86400, kWeek = 7 * kDay;

// Times are Unix seconds. Without a trial, it ends with the start; `ends` is 0 while it renews.
const Tables kSubscriptionsTables(
    "subscriptions",
    {"CREATE TABLE subscriptions (game TEXT, device TEXT, store_order TEXT, sku TEXT,"
     " start INTEGER, trial_ends INTEGER, ends INTEGER, buyer TEXT DEFAULT '',"
     " PRIMARY KEY (game, device, store_order));"
     "CREATE INDEX subscriptions_by_player ON subscriptions (game, buyer);"
     "CREATE INDEX subscriptions_by_order ON subscriptions (game, store_order);"
     // When each day's reward was had.
     "CREATE TABLE subscription_rewards (game TEXT, store_order TEXT, at INTEGER,"
     " PRIMARY KEY (game, store_order, at)) WITHOUT ROWID;"
     "CREATE TABLE buyers (game TEXT, name TEXT, origin TEXT, player TEXT, account TEXT,"
     " since INTEGER)",
     // Games that somebody has left by signing in: with which account, and on which device, if he
     // played there. What he has ordered in one is for his `heir`, until somebody came `back` to
     // it.
     "CREATE TABLE left_games (game TEXT, player TEXT, account TEXT, device TEXT, heir TEXT,"
     " since INTEGER, back INTEGER, PRIMARY KEY (game, player));"
     "CREATE INDEX left_games_by_account ON left_games (game, account);"
     "CREATE INDEX left_games_by_device ON left_games (game, device);"
     "CREATE INDEX left_games_by_heir ON left_games (game, heir);"
     "REPLACE INTO left_games SELECT game, origin, account, '', player, since, 0 FROM buyers"
     " WHERE player != origin ORDER BY since;"
     "UPDATE subscriptions SET buyer = ifnull((SELECT origin FROM buyers"
     " WHERE game = subscriptions.game AND name = buyer), buyer);"
     "DROP TABLE buyers",
     "DELETE FROM subscriptions WHERE device = ''"},  // that only a game has told
    7);

// Whoever holds one has its reward once a day. Where the buyer is back, his heir holds it until its
// week or trial is over.
constexpr std::string_view kHeld =
    "(SELECT game, store_order, sku, start, trial_ends, ends, buyer AS holder FROM subscriptions"
    " UNION ALL SELECT tickets.game, store_order, sku, start, trial_ends,"
    " iif(back = 0, ends, min(iif(ends = 0, 1e10, ends),"
    " iif(back < trial_ends, trial_ends, trial_ends + ((back - trial_ends) / 604800 + 1) * 604800)"
    ")), heir FROM subscriptions AS tickets JOIN left_games AS games"
    " ON games.game = tickets.game AND player = buyer"
    " WHERE heir NOT IN ('', buyer) AND (back = 0 OR start < back)) AS held";

struct Subscription {
  std::string order, sku;
  int64_t start, trialEnds, ends, collected;

  // Of the period that has begun, or of the last one.
  int64_t ExpiresAt(int64_t now) const {
    const int64_t period =
        now < trialEnds ? trialEnds : trialEnds + ((now - trialEnds) / kWeek + 1) * kWeek;
    return ends > 0 ? std::min(period, ends) : period;
  }
  bool IsTrial(int64_t now) const { return ExpiresAt(now) <= trialEnds; }
};

// Oldest first.
std::vector<Subscription> OfPlayer(ServerCall& call, const std::string& sku) {
  std::vector<Subscription> found;
  const auto time = [](const std::string& text) { return Json(text).Long(); };
  // The reward of a day that lies ahead, as the clock was set back, counts on that day.
  const int64_t tomorrow = (call.now.unixSeconds() / kDay + 1) * kDay;
  for (const auto& row : call.database.Run(
           Concat("SELECT store_order, start, trial_ends, ends, (SELECT max(at) FROM"
                  " subscription_rewards AS had WHERE game = held.game AND"
                  " had.store_order = held.store_order || ' ' || holder AND at < ?) FROM ",
                  kHeld, " WHERE game = ? AND holder = ? AND sku = ? ORDER BY start, store_order"),
           tomorrow, call.game, call.player, sku))
    found.push_back({row[0], sku, time(row[1]), time(row[2]), time(row[3]), time(row[4])});
  return found;
}

// The one that lasts longest: of two that were bought on two devices, one may be cancelled. Buying
// anew does not bring a second reward on the same day.
Subscription Latest(const std::vector<Subscription>& all, int64_t now) {
  Subscription latest = std::ranges::max(
      all, {}, [now](const Subscription& one) { return std::pair(one.ExpiresAt(now), one.start); });
  latest.collected = std::ranges::max(all, {}, &Subscription::collected).collected;
  return latest;
}

Json RecordOf(const Subscription& subscription, int64_t now) {
  return Json()
      .Set("start_at", subscription.start)
      .Set("expire_at", subscription.ExpiresAt(now))
      .Set("collected_at", subscription.collected)
      .Set("product_id", subscription.order)
      .Set("package_name", subscription.sku)
      .Set("trial", subscription.IsTrial(now));
}

// One that has run out is told as well: its dates say so, and its last reward may still be owed.
Json StateOf(const std::vector<Subscription>& all, int64_t now) {
  const auto hadTrial = [](const Subscription& one) { return one.trialEnds > one.start; };
  const auto wasPaid = [now](const Subscription& one) { return !one.IsTrial(now); };
  Json state;
  state.Set("trial_count", std::ranges::count_if(all, hadTrial));
  state.Set("non_trial_count", std::ranges::count_if(all, wasPaid));
  if (!all.empty()) state.Set("active", RecordOf(Latest(all, now), now));
  return state;
}

const Route kState("GET", "/api/subscriptions/{player}", [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse();
  const std::vector<std::string> orders = Split(call.query["orders"].Text(), ",");
  // Who orders before this server has named him, orders without a name. Only he knows of it.
  for (const std::string& order : orders)
    call.database.Run(
        "UPDATE subscriptions SET buyer = ? WHERE game = ? AND store_order = ? AND buyer = ''",
        call.player, call.game, order);
  const Json tickets = call.Settings("tickets");
  Json answer = Success(), states = Json::EmptyObject();
  std::set<std::string> onSale;
  const auto tell = [&](const std::string& name, const std::string& sku) {
    states.Set(name, StateOf(OfPlayer(call, sku), call.now.unixSeconds()));
  };
  for (const auto& [name, settings] : tickets.Members()) {
    answer.Set(name, settings);
    tell(name, *onSale.insert(settings["sku"].Text()).first);
  }
  // One that is no longer sold stays with who holds it.
  for (const auto& row : call.database.Run(
           Concat("SELECT DISTINCT sku FROM ", kHeld, " WHERE game = ? AND holder = ?"), call.game,
           call.player))
    if (!onSale.contains(row[0])) tell(row[0], row[0]);
  // Of those that his game knows.
  Json anothers = Json::EmptyArray();
  for (const std::string& order : orders)
    for (const auto& row :
         call.database.Run(Concat("SELECT store_order FROM ", kHeld,
                                  " WHERE game = ? AND store_order = ?"
                                  " GROUP BY store_order HAVING max(holder = ?) = 0"),
                           call.game, order, call.player))
      anothers.Add(row[0]);
  return answer.Set("subscriptions", states).Set("anothers", anothers);
});

const Route kCollect("PUT", "/api/subscriptions/{player}", [](ServerCall& call) {
  const std::vector<Subscription> all = OfPlayer(call, call.body["package_name"].Text());
  if (all.empty() || !call.body["collect"].Bool()) return call.Refuse();
  const int64_t now = call.now.unixSeconds();
  Subscription ticket = Latest(all, now);
  if (now >= ticket.ExpiresAt(now) || now / kDay <= ticket.collected / kDay) return call.Refuse();
  ticket.collected = now;
  call.database.Run("INSERT INTO subscription_rewards VALUES (?, ?, ?)", call.game,
                    Concat(ticket.order, " ", call.player), now);
  return Success().Set("subscription", RecordOf(ticket, now));
});

// From the store: {"player", "device", "order", "sku", "start_at", "trial_ends_at"}, and again with
// "ends_at" once it is cancelled.
const Route kNews("POST", "/local/subscriptions", [](ServerCall& call) {
  const Json& news = call.body;
  const int64_t start = news["start_at"].Long();
  for (const char* fact : {"device", "order", "sku"})
    if (news[fact].Text().empty() || start <= 0) return call.Refuse(400);
  const std::string order = news["order"].Text();
  call.database.Run(
      "INSERT INTO subscriptions"
      " (game, device, store_order, sku, start, trial_ends, ends, buyer)"
      " VALUES (?, ?, ?, ?, ?, ?, ?, ?)"
      " ON CONFLICT (game, device, store_order) DO UPDATE SET ends = max(ends, excluded.ends)",
      call.game, news["device"].Text(), order, news["sku"].Text(), start,
      news["trial_ends_at"].Long(start), news["ends_at"].Long(), news["player"].Text());
  return Success();
});

}  // namespace

bool HoldsSubscription(ServerCall& call, const std::string& player) {
  return !call.database
              .Run(Concat("SELECT 1 FROM ", kHeld,
                          " WHERE game = ? AND holder = ? AND (ends = 0 OR ends > ?)"),
                   call.game, player, call.now.unixSeconds())
              .empty();
}
