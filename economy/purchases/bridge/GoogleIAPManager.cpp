/*
 * Turns the text messages of the billing plugin into typed events. A message arrives at one of the
 * methods by name, its payload is read as JSON where the event needs that, and the result goes to
 * the listeners in the static events(). The records only copy fields out of the JSON; what a
 * purchase means for the player is decided by the listeners.
 */
#include "economy/purchases/bridge/GoogleIAPManager.h"

#include "engine/data/Log.h"
#include "engine/scene/World.h"

namespace KVQ::Billing {

DESCRIBE(GoogleIAPManager, Component) {
  // Messages find their method by these names, so a method renamed here without its counterpart in
  // the plugin would no longer be reached.
  FUNCTIONS(BillingSupported, QueryInventorySucceeded, queryInventoryFailed, PurchaseSucceeded,
            PurchaseFailed, ConsumePurchaseSucceeded, AcknowledgePurchaseSucceeded,
            ConsumePurchaseFailed, AcknowledgePurchaseFailed);
}

bool GoogleIAPManager::logEnabled = false;
// Puts an empty set of events in place of the old one, which drops the listeners of all of them
// together. Whoever wants to hear later messages has to add itself again.
static const ResetWith reset([] { GoogleIAPManager::events() = {}; });

// ---- records ----

GoogleSkuInfo::GoogleSkuInfo(const Json& product)
    : title(product["title"].Text()),
      price(product["price"].Text()),
      type(product["type"].Text()),
      description(product["description"].Text()),
      sku(product["sku"].Text()),
      priceCurrencyCode(product["price_currency_code"].Text()),
      priceAmountMicros(product["price_amount_micros"].Long()) {}

// The range constructor of the vector builds each element directly from a Json, which is allowed
// although the constructor of GoogleSkuInfo is explicit.
std::vector<GoogleSkuInfo> GoogleSkuInfo::fromList(const Json& items) {
  return std::vector<GoogleSkuInfo>(items.begin(), items.end());
}

std::string GoogleSkuInfo::ToString() const {
  return Concat("<GoogleSkuInfo> title: ", title, ", price: ", price, ", type: ", type,
                ", description: ", description, ", sku: ", sku,
                ", priceCurrencyCode: ", priceCurrencyCode,
                ", priceAmountMicros: ", priceAmountMicros);
}

// Members are initialized in the order of their declaration, so state must stay declared before
// purchaseState, which is cast from it. A 1 becomes Purchased and a 2 Pending; a higher number
// matches no enumerator, and the bridge then treats the purchase as not paid.
GooglePurchase::GooglePurchase(const Json& purchase)
    : packageName(purchase["packageName"].Text()),
      orderId(purchase["orderId"].Text()),
      sku(purchase["sku"].Text()),
      developerPayload(purchase["developerPayload"].Text()),
      type(purchase["type"].Text()),
      purchaseTime(purchase["purchaseTime"].Long()),
      state(purchase["purchaseState"].Int()),
      purchaseState(static_cast<GooglePurchaseState>(state)),
      isAcknowledged(purchase["isAcknowledged"].Bool()),
      purchaseToken(purchase["purchaseToken"].Text()),
      originalJson(purchase["originalJson"].Text()) {}

// Without the token, which is the proof of the purchase.
std::string GooglePurchase::ToString() const {
  // The original JSON is left out as well. The state is written as the number that came, so one
  // without an enumerator can still be read in the log.
  return Concat("<GooglePurchase> packageName: ", packageName, ", orderId: ", orderId,
                ", sku: ", sku, ", developerPayload: ", developerPayload, ", type: ", type,
                ", purchaseTime: ", purchaseTime, ", purchaseState: ", state,
                ", isAcknowledged: ", isAcknowledged);
}

// ---- messages ----

static Json Read(const BillingMessage& message) {
  // A payload that does not parse becomes an empty Json instead of an error, so callers that
  // depend on a field must check for it themselves.
  return Json::Parse(message.payload).value_or(Json());
}

// The parts are built before the flag is tested, so a call such as the one with
// purchase.ToString() costs its text even when logging is off.
static void Note(const auto&... parts) {
  if (GoogleIAPManager::logEnabled) Log::Info("GoogleIAPManager ", parts...);
}

static void PassOnSuccess(std::string_view name, const BillingMessage& message,
                          Event<GoogleIAPManager::Text, GoogleIAPManager::Text>& event) {
  const Json answer = Read(message);
  // Without both fields no event is raised, and listeners hear nothing of this answer; the log is
  // the only trace.
  if (!answer.Has("responseCode") || !answer.Has("purchaseToken"))
    return Log::Error("GoogleIAPManager ", name, " lacks its response code or token");
  Note(name, " ", answer["responseCode"].Text());
  event(answer["responseCode"].Text(), answer["purchaseToken"].Text());
}

// Serves failed purchases, consumptions and acknowledgements alike. Listeners get only the error
// code, as text; the message goes no further than the log.
static void PassOnFailure(const BillingMessage& message, Event<GoogleIAPManager::Text>& event) {
  const Json answer = Read(message);
  Note("PurchaseFailed ", answer["message"].Text());
  event(answer["errorCode"].Text());
}

void GoogleIAPManager::BillingSupported() {
  Note("BillingSupported ");
  events().billingSupportedEvent();
}

void GoogleIAPManager::QueryInventorySucceeded(BillingMessage& message) {
  Note("QueryInventorySucceeded ");
  events().queryInventorySucceededEvent(GoogleSkuInfo::fromList(Read(message)));
}

void GoogleIAPManager::queryInventoryFailed(BillingMessage& message) {
  // This payload is passed on as it came, without being read as JSON.
  events().queryInventoryFailedEvent(message.payload);
}

void GoogleIAPManager::PurchaseSucceeded(BillingMessage& message) {
  const Json purchases = Read(message);
  // One message can report several purchases, for example after a query of the history. Each
  // raises an event of its own, in the order of the list.
  for (const Json& reported : purchases) {
    const GooglePurchase purchase(reported);
    Note("PurchaseSucceeded ", purchase.ToString());
    events().purchaseSucceededEvent(purchase);
  }
}

void GoogleIAPManager::PurchaseFailed(BillingMessage& message) {
  PassOnFailure(message, events().purchaseFailedEvent);
}

void GoogleIAPManager::ConsumePurchaseSucceeded(BillingMessage& message) {
  PassOnSuccess("ConsumePurchaseSucceeded", message, events().consumePurchaseSucceededEvent);
}

void GoogleIAPManager::AcknowledgePurchaseSucceeded(BillingMessage& message) {
  PassOnSuccess("AcknowledgePurchaseSucceeded", message,
                events().acknowledgePurchaseSucceededEvent);
}

void GoogleIAPManager::ConsumePurchaseFailed(BillingMessage& message) {
  PassOnFailure(message, events().consumePurchaseFailedEvent);
}

void GoogleIAPManager::AcknowledgePurchaseFailed(BillingMessage& message) {
  PassOnFailure(message, events().AcknowledgePurchaseFailedEvent);
}

}  // namespace KVQ::Billing
