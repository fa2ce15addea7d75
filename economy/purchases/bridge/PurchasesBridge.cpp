/*
 * Sells without asking anybody: Purchase makes a record from the catalogue, Consume reports it as
 * a success, and NotifyManagers chooses the listeners by its kind.
 */
#include "economy/purchases/bridge/PurchasesBridge.h"

#include "economy/purchases/InAppPurchasesManager.h"
#include "engine/data/Log.h"

void PurchasesBridge::queryInventory(const Skus&, const Skus&) {
  manager.SetInitialized();
}

void PurchasesBridge::Purchase(std::string_view sku) {
  // For a sku outside the catalogue nothing is reported, not even a failure. Both calls are
  // virtual, so a derived bridge can change either step.
  if (const auto purchase = BuildPurchase(sku)) Consume(*purchase);
}

void PurchasesBridge::Consume(const NativePurchase& nativePurchase) {
  NotifyManagers(true, nativePurchase);
}

std::optional<NativePurchase> PurchasesBridge::BuildPurchase(std::string_view parameters) const {
  return NativePurchase::Of(parameters);
}

void PurchasesBridge::NotifyManagers(bool success, const NativePurchase& purchase) {
  if (purchase.isSubscription)
    manager.notifySubscription(success, purchase);
  else
    manager.notify(success, purchase);
}

void PurchasesBridge::Log(std::string_view message) const {
  if (isLogging) Log::Info(message);
}
