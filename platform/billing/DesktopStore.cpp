/*
 * Keeps the purchases as one JSON state and answers from it. A change opens Books, which reads the
 * whole state, edits that copy and saves it with Write; without Write the change is lost. Two
 * copies edited side by side would overwrite each other, so each is kept short and TellServer
 * follows the Write. Paid subscriptions are also told to the local server, and `untold` marks news
 * that it has not confirmed.
 */
#include "platform/billing/DesktopStore.h"

#include "engine/play/KeptState.h"
#include "engine/play/WorldClock.h"
#include "engine/play/WorldServer.h"
#include "engine/scene/World.h"
#include "platform/DeviceIdPlugin.h"

#include <algorithm>
#include <random>

namespace {

constexpr int64_t kDay = 86400, kWeek = 7 * kDay;

// {"orders": 3, "paid": {"gems1": 2}, "subscribed": true, "held": [purchase, ...]}
const KeptState desktopStoreKept("billing", KeptState::Of::Game);

DesktopStore::Shelf& shelf = PerWorld(nullptr);

int64_t Now() {
  return WorldClock::now().unixSeconds();
}

bool IsSubscription(const Json& purchase) {
  return purchase["type"].Text() == "subs";
}

bool IsPending(const Json& purchase) {
  return purchase["pending"].Bool();
}

bool HasLapsed(const Json& purchase) {
  // Unsubscribe is what sets "ends_at", so one-time purchases and running subscriptions do not
  // lapse.
  return purchase.Has("ends_at") && purchase["ends_at"].Long() <= Now();
}

// Of the trial, or of the week that has begun.
int64_t EndOfPeriod(const Json& subscription) {
  const int64_t paidFrom = subscription["trial_ends_at"].Long();
  // Weeks count from the end of the trial. Ten days after it, 10 / 7 + 1 = 2 weeks have begun, so
  // the period ends on day 14. Exactly on day 7 the second week has begun, which also gives 14.
  return Now() < paidFrom ? paidFrom : paidFrom + ((Now() - paidFrom) / kWeek + 1) * kWeek;
}

// Not from the game's random numbers, which a seed repeats.
std::string NewToken() {
  std::random_device device;
  std::string bytes(16, '\0');
  for (char& byte : bytes) byte = static_cast<char>(device());
  return ToHex(bytes);
}

Json Report(const Json& purchase) {
  Json report;
  // The books keep seconds, the report has milliseconds: a start at 1000 is reported as 1000000.
  report.Set("packageName", purchase["app"])
      .Set("orderId", purchase["order"])
      .Set("sku", purchase["sku"])
      .Set("type", purchase["type"])
      .Set("purchaseTime", purchase["start_at"].Long() * 1000)
      .Set("purchaseState", IsPending(purchase) ? 2 : 1)
      .Set("developerPayload", purchase["player"])
      .Set("isAcknowledged", purchase["acknowledged"].Bool());
  // Written before it is added itself, so the text holds the fields above but neither itself nor
  // the token.
  report.Set("originalJson", report.Write());
  return report.Set("purchaseToken", purchase["token"]);
}

// The books, open for a change that is written as a whole.
struct Books {
  Json rest = desktopStoreKept.Read();
  // Must stay below `rest`: members are initialised in the order of their declaration, and this
  // one reads `rest`.
  std::vector<Json> held{rest["held"].begin(), rest["held"].end()};

  Books() {
    if (!rest.IsObject()) rest = Json::EmptyObject();
    // Who had come back to a game that he left was "ID~MARK" to the store.
    for (Json& purchase : held) {
      const std::string player = purchase["player"].Text();
      // "42~7" becomes "42". Without a '~', find gives npos and substr keeps the whole name.
      purchase.Set("player", player.substr(0, player.find('~')));
    }
  }
  Json* Paid(std::string_view token) {
    // A pending purchase is not found, so it can be neither consumed nor acknowledged. The result
    // points into `held` and is good until that vector changes.
    for (Json& purchase : held)
      if (purchase["token"].Text() == token && !IsPending(purchase)) return &purchase;
    return nullptr;
  }
  void Charge(Json& purchase) {
    const std::string sku = purchase["sku"].Text();
    const int before = rest["paid"][sku].Int();
    rest.Edit("paid").Set(sku, before + 1);
    // The time starts anew with the payment, so a purchase that was pending for days begins when
    // it is paid.
    purchase.Set("pending", false).Set("start_at", Now());
    if (!IsSubscription(purchase)) return;
    // With 3 trial days the paid weeks begin 259,200 seconds from now, with 0 at once. The count
    // was stored with the order.
    purchase.Set("trial_ends_at", Now() + purchase["trial_days"].Long() * kDay).Set("untold", true);
    rest.Set("subscribed", true);
  }
  void Write() {
    Json list = Json::EmptyArray();
    // Lapsed purchases leave the books here, except those whose end the server has yet to confirm.
    for (const Json& purchase : held)
      if (!HasLapsed(purchase) || purchase["untold"].Bool()) list.Add(purchase);
    desktopStoreKept.Write(rest.Set("held", list));
  }
};

// With each history again, also what it knew: it may have been set back to an earlier day.
void TellServer() {
  // The temporary Books lives as long as the loop because the range names its member directly;
  // before C++23, a function returning a reference to it would not have that effect.
  for (const Json& purchase : Books().held) {
    if (!IsSubscription(purchase) || IsPending(purchase)) continue;
    Json news = Json().Set("device", DeviceIdPlugin::GetDeviceId());
    for (const char* fact : {"player", "order", "sku", "start_at", "trial_ends_at", "ends_at"})
      news.Set(fact, purchase[fact]);
    WorldServer::Send("POST", "/local/subscriptions", news,
                      [purchase](const WorldServer::Reply& reply) {
                        // The books are read afresh, as they may have changed while the request
                        // was on its way. If "ends_at" is no longer what was sent, an Unsubscribe
                        // came in between, and the mark stays so that the new end is told as well.
                        Books books;
                        Json* const now = books.Paid(purchase["token"].Text());
                        if (!reply.ok() || !now || (*now)["ends_at"] != purchase["ends_at"]) return;
                        now->Remove("untold");
                        books.Write();
                      });
  }
}

}  // namespace

std::string DesktopStore::Listing::price() const {
  // The last two digits are taken one by one to keep a leading zero: 1205 gives "$12.05".
  return Concat("$", cents / 100, ".", cents / 10 % 10, cents % 10);
}

void DesktopStore::Stock(Shelf listings) {
  shelf = listings;
}

std::optional<DesktopStore::Listing> DesktopStore::Find(std::string_view sku) {
  // Until Stock has been called, no product is known.
  return shelf ? shelf(sku) : std::nullopt;
}

int DesktopStore::TrialDays(const Listing& listing) {
  // The first paid subscription of any product sets this flag, which ends the trials for all of
  // them.
  return desktopStoreKept.Read()["subscribed"].Bool() ? 0 : std::max(listing.trialDays, 0);
}

Json DesktopStore::Sell(const Order& order, const Listing& listing, Payment payment) {
  Books books;
  const std::string token = NewToken();
  const int number = books.rest["orders"].Int() + 1;
  books.rest.Set("orders", number);
  Json purchase;
  purchase
      .Set("order", Concat(Now(), "-", number, "-", token.substr(0, 8)))  // of no other device
      .Set("token", token)
      .Set("sku", order.sku)
      .Set("player", order.player)
      .Set("app", listing.packageName)
      .Set("type", order.subscription ? "subs" : "inapp")
      .Set("start_at", Now())
      .Set("pending", true);
  // Fixed when the order is made, so an order that is paid later keeps the trial it was offered.
  if (order.subscription) purchase.Set("trial_days", TrialDays(listing));
  if (payment == Payment::kUnreported) purchase.Set("unreported", true);
  // An order starts as pending, and Charge clears that. It must come before push_back, which
  // stores a copy that later changes to `purchase` would not reach.
  if (payment != Payment::kPending) books.Charge(purchase);
  books.held.push_back(purchase);
  books.Write();
  TellServer();
  return Report(purchase);
}

bool DesktopStore::Holds(std::string_view sku) {
  return std::ranges::any_of(Books().held, [&](const Json& purchase) {
    return purchase["sku"].Text() == sku && !HasLapsed(purchase);
  });
}

Json DesktopStore::History() {
  TellServer();
  Json reports = Json::EmptyArray();
  // Pending purchases are included, with their own purchaseState.
  for (const Json& purchase : Books().held)
    if (!HasLapsed(purchase) && !purchase.Has("unreported")) reports.Add(Report(purchase));
  return reports;
}

void DesktopStore::GameStarted() {
  Books books;
  bool changed = false;
  // Unlike ||, the operator |= evaluates its right side each time, so the mark is removed from
  // every purchase and not just from the first.
  for (Json& purchase : books.held) changed |= purchase.Remove("unreported");
  if (changed) books.Write();
}

bool DesktopStore::Consume(std::string_view token) {
  Books books;
  const Json* const purchase = books.Paid(token);
  if (!purchase || IsSubscription(*purchase)) return false;
  // The pointer lies inside the vector, so its distance from data() is the index to erase.
  books.held.erase(books.held.begin() + (purchase - books.held.data()));
  books.Write();
  return true;
}

bool DesktopStore::Acknowledge(std::string_view token) {
  Books books;
  Json* const purchase = books.Paid(token);
  if (!purchase) return false;
  purchase->Set("acknowledged", true);
  books.Write();
  return true;
}

// ---- what happens outside the game ----

Json DesktopStore::PayPending() {
  Books books;
  Json reports = Json::EmptyArray();
  for (Json& purchase : books.held) {
    if (!IsPending(purchase)) continue;
    books.Charge(purchase);
    reports.Add(Report(purchase));
  }
  books.Write();
  TellServer();
  return reports;
}

int DesktopStore::DropPending() {
  Books books;
  // No count has to be taken back, as "paid" is raised by Charge alone.
  const auto dropped = std::erase_if(books.held, IsPending);
  books.Write();
  return static_cast<int>(dropped);
}

int DesktopStore::Unsubscribe() {
  Books books;
  int cancelled = 0;
  for (Json& purchase : books.held) {
    // One that already has an end is passed over, so a second call does not move that end to a
    // later week.
    if (!IsSubscription(purchase) || IsPending(purchase) || purchase.Has("ends_at")) continue;
    // The subscription stays held until the period that has begun is over. The mark keeps it in
    // the books beyond that if the server has not confirmed the end.
    purchase.Set("ends_at", EndOfPeriod(purchase)).Set("untold", true);
    ++cancelled;
  }
  books.Write();
  TellServer();
  return cancelled;
}

std::vector<Json> DesktopStore::Sales() {
  std::vector<Json> lines;
  const Json books = desktopStoreKept.Read();
  // These counts outlast the purchases: a product that was bought twice and consumed twice is
  // listed with 2 and as not held.
  for (const auto& [sku, times] : books["paid"].Members())
    lines.push_back(Json().Set("sku", sku).Set("paid", times).Set("held", Holds(sku)));
  return lines;
}
