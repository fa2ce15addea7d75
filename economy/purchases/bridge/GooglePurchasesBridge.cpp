/*
 * Carries purchases between the store of Android and InAppPurchasesManager. Requests leave through
 * GoogleIAP, and answers return through the events that the constructor subscribes to. Reported
 * purchases join a queue, and TakeQueued works through it with cachedPurchase_ as the lock: it
 * stays set from a consume request until the store's answer, and nothing else is taken meanwhile.
 * A purchase that may not be forgotten yet is released without a request, so it does not hold up
 * the others.
 */
#include "economy/purchases/bridge/GooglePurchasesBridge.h"

#include "app/support/CompanyDevices.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/bridge/GoogleIAP.h"
#include "engine/data/Log.h"
#include "engine/play/Settings.h"

using namespace KVQ::Billing;

static std::optional<NativePurchase> NativeOf(const GooglePurchase& reported) {
  // The catalogue supplies the sku and the kind, the report supplies the rest. A product that the
  // catalogue lacks gives nothing, and TakeQueued then passes over it.
  std::optional<NativePurchase> purchase = NativePurchase::Of(reported.sku);
  if (!purchase) return purchase;
  purchase->purchaseId = reported.sku;
  purchase->packageName = reported.packageName;
  purchase->token = reported.purchaseToken;
  purchase->originalJson = reported.originalJson;
  purchase->player = reported.developerPayload;
  // Whatever is not plainly Purchased counts as pending, so a state that has no enumerator never
  // leads to a consume request.
  purchase->isPending = reported.purchaseState != GooglePurchase::GooglePurchaseState::Purchased;
  purchase->isAcknowledged = reported.isAcknowledged;
  return purchase;
}

GooglePurchasesBridge::GooglePurchasesBridge(InAppPurchasesManager& manager)
    : PurchasesBridge(manager) {
  GoogleIAPManager::Events& events = GoogleIAPManager::events();
  events.billingSupportedEvent.Add(this, &GooglePurchasesBridge::OnBillingSupported);
  events.queryInventoryFailedEvent.Add(this, [this](const std::string& error) {
    Log("GooglePurchasesBridge.queryInventoryFailedEvent(). Error: " + error);
  });
  events.purchaseSucceededEvent.Add(this, &GooglePurchasesBridge::OnPurchaseSucceeded);
  events.purchaseFailedEvent.Add(this, &GooglePurchasesBridge::OnPurchaseFailed);
  // One generic lambda fits all four events, though a success carries two texts and a failure one.
  // Both outcomes must end the wait, or the queue would stand still.
  const auto answered = [this](const auto&...) { OnConsumeAnswered(); };
  events.consumePurchaseSucceededEvent.Add(this, answered);
  events.consumePurchaseFailedEvent.Add(this, answered);
  events.acknowledgePurchaseSucceededEvent.Add(this, answered);
  events.AcknowledgePurchaseFailedEvent.Add(this, answered);
  GoogleIAPManager::logEnabled = CompanyDevices::CompanyDevice();
}

// ---- to the store ----

void GooglePurchasesBridge::init(std::string_view key) {
  // Repeated calls after a success do nothing. After a failed attempt initialized_ is still false,
  // so init can be called again.
  if (initialized_ || key.empty()) return;
  initialized_ = GoogleIAP::init(key);
  if (!initialized_) Log::Error("GooglePurchasesBridge: purchases were not initialized");
}

void GooglePurchasesBridge::queryInventory(const Skus& productSkus, const Skus& subSkus) {
  currentSKUs = productSkus;
  currentSKUs.insert(currentSKUs.end(), subSkus.begin(), subSkus.end());
  GoogleIAP::queryInventory(productSkus, subSkus);
}

void GooglePurchasesBridge::queryHistory() {
  GoogleIAP::queryHistory();
}

void GooglePurchasesBridge::Purchase(std::string_view sku) {
  GoogleIAP::purchaseProduct(sku);
}

void GooglePurchasesBridge::Subscribe(std::string_view sku) {
  GoogleIAP::subscribe(sku);
}

void GooglePurchasesBridge::Consume(const NativePurchase& purchase) {
  // Whatever is not consumable, subscriptions included, is only acknowledged, so it stays the
  // player's at the store.
  if (purchase.isConsumable)
    GoogleIAP::consumeProduct(purchase.token);
  else
    GoogleIAP::AcknowledgeProduct(purchase.token);
}

std::optional<NativePurchase> GooglePurchasesBridge::BuildPurchase(std::string_view json) const {
  GooglePurchase purchase(Json::Parse(json).value_or(Json()));
  // The constructor looks for a field named originalJson, but here the whole text is the original,
  // so it replaces whatever was read.
  purchase.originalJson = json;
  return NativeOf(purchase);
}

bool GooglePurchasesBridge::HoldsGiven(std::string_view sku) const {
  return given_.contains(sku);
}

bool GooglePurchasesBridge::HoldsAnothers(std::string_view sku) const {
  return anothers_.contains(sku);
}

void GooglePurchasesBridge::setPurchasePackages(const Skus& purchasePackages) {
  if (currentSKUs.empty()) currentSKUs = purchasePackages;
}

// ---- from the store ----

void GooglePurchasesBridge::OnBillingSupported() {
  Log("GooglePurchasesBridge BillingSupported ");
  // Asking for the history brings back purchases that an earlier run left unconsumed.
  queryHistory();
  manager.SetInitialized();
}

void GooglePurchasesBridge::OnPurchaseSucceeded(const GooglePurchase& purchase) {
  // Pending purchases pass, because listeners are told of them too; only those without a stated
  // condition stop here.
  if (purchase.purchaseState == GooglePurchase::GooglePurchaseState::Unspecified) return;
  pendingPurchases_.push_back(purchase);
  TakeQueued();
}

// What is not consumed stays at the store, which reports it again with the next history.
void GooglePurchasesBridge::TakeQueued() {
  while (!cachedPurchase_ && !pendingPurchases_.empty()) {
    const std::optional<NativePurchase> purchase = NativeOf(pendingPurchases_.front());
    pendingPurchases_.pop_front();
    if (!purchase) continue;
    if (!InAppPurchasesManager::IsForThisPlayer(*purchase)) {
      anothers_.insert(purchase->sku);  // he gets it when he is back
      continue;
    }
    anothers_.erase(purchase->sku);
    // Set before the listeners run: if one of them causes another purchase to be reported, the
    // nested TakeQueued finds the lock taken and the purchase just waits in the queue.
    cachedPurchase_ = purchase;
    NotifyManagers(true, *purchase);
    // A pending purchase is not paid, and an acknowledged one has already been settled with the
    // store, so neither gets a request.
    const bool due = !purchase->isPending && !purchase->isAcknowledged;
    if (due && manager.IsGranted(purchase->token)) given_.insert(purchase->sku);
    // The order matters. The settings are written only for a purchase that may be forgotten, and
    // the store is told only after the write succeeded; otherwise a crash in between could lose
    // both the goods and the store's record. If a condition fails, the lock is released and the
    // loop goes on.
    if (due && manager.MayBeForgotten(purchase->token) && Settings::FlushNow())
      Consume(*purchase);
    else
      cachedPurchase_.reset();
  }
}

void GooglePurchasesBridge::OnConsumeAnswered() {
  // An answer can also come when nothing is in work, since Consume is public, hence the check.
  if (cachedPurchase_) given_.erase(cachedPurchase_->sku);
  cachedPurchase_.reset();
  TakeQueued();
}

// The message does not say of which kind the purchase was.
void GooglePurchasesBridge::OnPurchaseFailed(const std::string& error) {
  // Both groups of listeners therefore get the same failure, with the translated code and the
  // store's own text. The queue is left alone, as a failed purchase never entered it.
  const NativePurchase failure(NativePurchase::setNavitePurchaseErrorCode(error), error);
  manager.notify(false, failure);
  manager.notifySubscription(false, failure);
}

// ---- for the debug panel ----

std::string GooglePurchasesBridge::errorMessage() const {
  if (!initialized_) return "Not initialized!";
  return isWorking() ? "Bridge working correctly."
                     : "Failed to query the inventory, service not working.";
}

bool GooglePurchasesBridge::isWorking() const {
  return manager.Initialized();
}
