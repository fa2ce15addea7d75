// The golden and the silver ticket. The app store tells when one is bought or cancelled; its weeks
// follow from the clock. The game asks for the state, and books the reward of each day.
#include "server/subscriptions/Subscriptions.h"

#include "server/Route.h"
#include "server/Tables.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

constexpr int64_t kDay = 86400, kWeek = 7 * kDay;

// Times are Unix seconds. Without a trial, it ends with the start; `ends` is 0 while it renews.
const Tables kSubscriptionsTables(
    "subscriptions", {"CREATE TABLE subscriptions (game TEXT, device TEXT, store_order TEXT,"
                      " sku TEXT, start INTEGER, trial_ends INTEGER, ends INTEGER,"
                      " collected INTEGER DEFAULT 0, PRIMARY KEY (game, device, store_order))"});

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
  // A reward of a day that lies ahead, as the clock was set back, holds up no other.
  const auto collected = [&](const std::string& text) {
    return time(text) > call.now.unixSeconds() + kDay ? 0 : time(text);
  };
  for (const auto& row : call.database.Run(
           Concat("SELECT store_order, start, trial_ends, ends, collected FROM subscriptions"
                  " WHERE game = ? AND ",
                  Users::kOnDevices, " AND sku = ? ORDER BY start, rowid"),
           call.game, call.game, call.player, sku))
    found.push_back({row[0], sku, time(row[1]), time(row[2]), time(row[3]), collected(row[4])});
  return found;
}

// Buying anew does not bring a second reward on the same day.
Subscription Latest(const std::vector<Subscription>& all) {
  Subscription latest = all.back();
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
  if (!all.empty()) state.Set("active", RecordOf(Latest(all), now));
  return state;
}

const Route kState("GET", "/api/subscriptions/{player}", [](ServerCall& call) {
  if (Users::Find(call, call.player).IsNull()) return call.Refuse();
  const Json tickets = call.Settings("tickets");
  Json answer = Success(), states = Json::EmptyObject();
  for (const auto& [name, settings] : tickets.Members()) {
    answer.Set(name, settings);
    states.Set(name, StateOf(OfPlayer(call, settings["sku"].Text()), call.now.unixSeconds()));
  }
  return answer.Set("subscriptions", states);
});

const Route kCollect("PUT", "/api/subscriptions/{player}", [](ServerCall& call) {
  const std::vector<Subscription> all = OfPlayer(call, call.body["package_name"].Text());
  if (all.empty() || !call.body["collect"].Bool()) return call.Refuse();
  Subscription ticket = Latest(all);
  const int64_t now = call.now.unixSeconds();
  if (now >= ticket.ExpiresAt(now) || now / kDay <= ticket.collected / kDay) return call.Refuse();
  ticket.collected = now;
  call.database.Run(Concat("UPDATE subscriptions SET collected = ? WHERE game = ? AND ",
                           Users::kOnDevices, " AND store_order = ?"),
                    now, call.game, call.game, call.player, ticket.order);
  return Success().Set("subscription", RecordOf(ticket, now));
});

// From the store: {"device", "order", "sku", "start_at", "trial_ends_at"}, and again with "ends_at"
// once it is cancelled.
const Route kNews("POST", "/local/subscriptions", [](ServerCall& call) {
  const Json& news = call.body;
  const int64_t start = news["start_at"].Long();
  for (const char* fact : {"device", "order", "sku"})
    if (news[fact].Text().empty() || start <= 0) return call.Refuse(400);
  call.database.Run(
      "INSERT INTO subscriptions (game, device, store_order, sku, start, trial_ends, ends)"
      " VALUES (?, ?, ?, ?, ?, ?, ?)"
      " ON CONFLICT (game, device, store_order) DO UPDATE SET ends = max(ends, excluded.ends)",
      call.game, news["device"].Text(), news["order"].Text(), news["sku"].Text(), start,
      news["trial_ends_at"].Long(start), news["ends_at"].Long());
  return Success();
});

}  // namespace

bool HoldsSubscription(ServerCall& call, const std::string& player) {
  return !call.database
              .Run(Concat("SELECT 1 FROM subscriptions WHERE game = ? AND ", Users::kOnDevices,
                          " AND (ends = 0 OR ends > ?)"),
                   call.game, call.game, player, call.now.unixSeconds())
              .empty();
}
