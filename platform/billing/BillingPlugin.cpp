/*
 * Answers the billing calls of the game with messages to a scene object. Work is queued and runs
 * when World::input next fires; a message is itself a queued job, so a purchase is handled in one
 * pass and reported in a later one. Offer checks the product, then takes the outcome set by the
 * `pay` command or asks on the sheet, and Settle turns the choice into a sale or an error. The
 * books themselves are kept by DesktopStore.
 */
#include "platform/billing/BillingPlugin.h"

#include "engine/data/Names.h"
#include "engine/play/Driver.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "platform/billing/BillingSheet.h"
#include "platform/billing/DesktopStore.h"

namespace {
// `pay` finds these by name, so renaming one changes the command too.
enum class Choice { buy, cancel, pending, decline, hold };
}
ENUM_NAMES(Choice, buy, cancel, pending, decline, hold)

namespace {

// The store's response codes.
enum Code { kLost = -1, kCancelled = 1, kDeclined = 3, kUnlisted = 4, kOwned = 7, kNotOwned = 8 };

struct Plugin : Object {
  std::string receiver;
  std::optional<Choice> next;  // in place of the sheet
  std::vector<Action> jobs;    // the store does its work a frame later, as another process would

  void Work() {
    // The queue is emptied first: what a job adds goes into the new one and waits for the next
    // pass, and the loop does not walk over a vector that grows.
    for (const Action& job : std::exchange(jobs, {})) Guard::Call(job);
  }
};

std::unique_ptr<Plugin>& running = PerWorld();

Plugin& plugin() {
  // Made and hooked into World::input on first use. `awaits` below tests `running` directly, so
  // that it does not create the plugin.
  if (!running) {
    running = std::make_unique<Plugin>();
    World::input.Add(running.get(), &Plugin::Work);
  }
  return *running;
}

void Later(Action job) {
  plugin().jobs.push_back(std::move(job));
}

void Send(std::string name, const Json& payload) {
  // The payload becomes text now, but the receiver is looked up when the job runs: the name set
  // last counts, and a message for an object that is not found is dropped.
  Later([name, text = payload.Write()] {
    BillingMessage message(text);
    if (SceneObject* receiver = Scenes::FindObject(plugin().receiver))
      Notices::Send(receiver, name, &message);
  });
}

void SendFailure(std::string name, Code code, std::string_view message) {
  Send(std::move(name), Json().Set("errorCode", static_cast<int>(code)).Set("message", message));
}

void Settle(const DesktopStore::Order& order, const DesktopStore::Listing& listing, Choice choice) {
  using enum DesktopStore::Payment;
  // The single report is put in a list, the form in which History and PayPending also give theirs.
  const auto sell = [&](DesktopStore::Payment payment) {
    return Json().Add(DesktopStore::Sell(order, listing, payment));
  };
  switch (choice) {
    case Choice::buy:
      return Send("PurchaseSucceeded", sell(kPaid));
    case Choice::pending:
      // A pending purchase is reported as a success too; its purchaseState of 2 instead of 1 tells
      // them apart.
      return Send("PurchaseSucceeded", sell(kPending));
    case Choice::cancel:
      return SendFailure("PurchaseFailed", kCancelled, "Cancelled");
    case Choice::decline:
      return SendFailure("PurchaseFailed", kDeclined, "Payment declined");
    case Choice::hold:
      // The sale is booked and marked as unreported while the game hears of an error. History
      // passes over it until `init` has removed the mark through GameStarted; a queryHistory after
      // that delivers it.
      sell(kUnreported);
      return SendFailure("PurchaseFailed", kLost, "Connection to the store lost");
  }
}

void Offer(const DesktopStore::Order& order) {
  // Taken before the checks, so that a prepared outcome is spent even on an unlisted or owned
  // product and does not carry over to a later purchase.
  const std::optional<Choice> chosen = std::exchange(plugin().next, std::nullopt);
  const auto listing = DesktopStore::Find(order.sku);
  if (!listing) return SendFailure("PurchaseFailed", kUnlisted, "No such product");
  // A pending purchase counts as held, and so does one that was paid but not yet consumed; the
  // product can be bought again after Consume has removed it.
  if (DesktopStore::Holds(order.sku)) return SendFailure("PurchaseFailed", kOwned, "Already owned");
  if (chosen) return Settle(order, *listing, *chosen);
  // Captures copies, since the sheet answers after this function has returned.
  const auto answer = [=](bool buys) {
    Settle(order, *listing, buys ? Choice::buy : Choice::cancel);
  };
  // Without a sheet the purchase counts as cancelled, so that the game still gets its answer.
  if (!BillingSheet::Show(*listing, order.subscription, answer)) answer(false);
}

void Finish(std::string call, bool (*finish)(std::string_view token), std::string token) {
  // `call` is the stem of both message names: "ConsumePurchase" gives ConsumePurchaseSucceeded or
  // ConsumePurchaseFailed. The token is a string of its own because the job outlives the caller's
  // view.
  Later([=] {
    if (!finish(token)) return SendFailure(call + "Failed", kNotOwned, "No such purchase");
    Send(call + "Succeeded", Json().Set("responseCode", 0).Set("purchaseToken", token));
  });
}

void AddDetails(Json& details, const std::vector<std::string>& skus, std::string_view type) {
  for (const std::string& sku : skus) {
    const auto listing = DesktopStore::Find(sku);
    // An unknown product is left out and does not fail the query; if none is known, the answer is
    // an empty list.
    if (!listing) continue;
    // A cent is 10,000 micros, so 499 cents become "4990000". The product is computed in 64 bits,
    // as 32 would overflow above 214,748 cents.
    details.Add(Json()
                    .Set("title", listing->title)
                    .Set("price", listing->price())
                    .Set("type", type)
                    .Set("description", Concat(listing->title, " for ", listing->game))
                    .Set("sku", sku)
                    .Set("price_currency_code", "USD")
                    .Set("price_amount_micros", ToText(int64_t{listing->cents} * 10'000)));
  }
}

DriverAnswer Pay(Driver& driver, const std::string& rest) {
  if (rest.empty()) return DriverAnswer::Of(DesktopStore::Sales());
  // A word of Choice just sets the next outcome. The words below change the books at once and
  // answer with the number of purchases they touched.
  if (const auto choice = ValueOf<Choice>(rest)) {
    plugin().next = choice;
    return DriverAnswer::Ok();
  }
  int count = 0;
  if (rest == "settle") {
    const Json paid = DesktopStore::PayPending();
    count = static_cast<int>(paid.size());
    // Sent even if nothing was pending, then with an empty list.
    Send("PurchaseSucceeded", paid);
  } else if (rest == "expire") {
    count = DesktopStore::DropPending();
  } else if (rest == "unsubscribe") {
    count = DesktopStore::Unsubscribe();
  } else {
    return DriverAnswer::Error("no such outcome: " + rest);
  }
  if (!driver.away()) driver.Idle();
  return DriverAnswer::Ok(ToText(count));
}

const DriverCommand pay("pay", "[buy|cancel|pending|decline|hold|settle|expire|unsubscribe]",
                        "the outcome of the next purchase, without the sheet (hold: paid, but "
                        "reported only at the next start); pays or drops what is pending; lets "
                        "subscriptions run out; bare: what the store was paid",
                        &Pay, DriverCommand::kFromAfar);
const DriverAwaits awaits([] { return running && !running->jobs.empty(); });

}  // namespace

void BillingPlugin::init(std::string_view, std::string_view receiver) {
  plugin().receiver = receiver;
  // Done at once, while queryHistory reads the books in a later job, so held-back sales are in the
  // first history asked for after this.
  DesktopStore::GameStarted();
  Send("BillingSupported", {});
}

void BillingPlugin::purchaseProduct(std::string_view receiver, std::string_view sku,
                                    std::string_view player) {
  plugin().receiver = receiver;
  // The order owns its strings, because the views may be gone when the job runs.
  Later([order = DesktopStore::Order{std::string(sku), std::string(player), false}] {
    Offer(order);
  });
}

void BillingPlugin::subscribe(std::string_view receiver, std::string_view sku,
                              std::string_view player) {
  plugin().receiver = receiver;
  Later(
      [order = DesktopStore::Order{std::string(sku), std::string(player), true}] { Offer(order); });
}

void BillingPlugin::consumeProduct(std::string_view receiver, std::string_view purchaseToken) {
  plugin().receiver = receiver;
  Finish("ConsumePurchase", &DesktopStore::Consume, std::string(purchaseToken));
}

void BillingPlugin::acknowledgeProduct(std::string_view receiver, std::string_view purchaseToken) {
  plugin().receiver = receiver;
  Finish("AcknowledgePurchase", &DesktopStore::Acknowledge, std::string(purchaseToken));
}

void BillingPlugin::queryInventory(const std::vector<std::string>& products,
                                   const std::vector<std::string>& subscriptions) {
  Json details = Json::EmptyArray();
  AddDetails(details, products, "inapp");
  AddDetails(details, subscriptions, "subs");
  Send("QueryInventorySucceeded", details);
}

void BillingPlugin::queryHistory() {
  // The books are read when the job runs, so the history includes what jobs queued earlier have
  // booked by then.
  Later([] { Send("PurchaseSucceeded", DesktopStore::History()); });
}
