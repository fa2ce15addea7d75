/*
 * Completes a purchase with what is known only as it starts, namely the store's SKU, the kind of
 * product, the purchase point and the extras, and passes it to InAppPurchasesManager. Only if that
 * accepts it are the tracker and the observers told.
 */
#include "economy/purchases/PurchaseProxy.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/PurchaseExtra.h"
#include "engine/data/Log.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackingComponent.h"

bool PurchaseProxy::Purchase(PurchaseModel purchase) {
  const ProductDetails* const product = StoreConfig::Current().GetProductByInternalId(purchase.id);
  if (!product) {
    Log::Error("The store has no product for the package ", purchase.id);
    return false;
  }
  purchase.Sku = product->sku;
  purchase.isSubscription = product->productType == ProductDetails::ProductType::Subscription;
  if (purchase.trackerPurchasePoint == TrackerPurchasePoints::Unknown)
    purchase.trackerPurchasePoint = CurrentPurchasePoint();
  // Last of the additions, so that each share's `now` sees the SKU and the purchase point filled
  // in.
  PurchaseExtra::NoteAll(purchase);

  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Transaction);
  if (!InAppPurchasesManager::Instance()->Purchase(purchase)) return false;
  App::Tracker()->track(Events::PURCHASE_INTENT, Json().Set("sku", purchase.id));
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnInAppPurchaseStarted");
  return true;
}
