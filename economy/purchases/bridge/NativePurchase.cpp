/*
 * Makes the record of a transaction that is the same for whichever store, and translates the
 * store's response codes. Of fills in only the sku and the kind from the catalogue; the bridge
 * adds token, player and state. MayBePaid judges the translated code, so a change to the
 * translation also changes its answer.
 */
#include "economy/purchases/bridge/NativePurchase.h"

#include "economy/catalogue/StoreConfig.h"

using enum NativePurchaseErrorCode;

std::optional<NativePurchase> NativePurchase::Of(std::string_view sku) {
  const ProductDetails* const product = StoreConfig::Current().GetProductBySku(sku);
  if (!product) return std::nullopt;
  NativePurchase purchase;
  purchase.sku = sku;
  purchase.isSubscription = product->productType == ProductDetails::ProductType::Subscription;
  purchase.isConsumable = product->productType == ProductDetails::ProductType::Consumable;
  return purchase;
}

NativePurchaseErrorCode NativePurchase::setNavitePurchaseErrorCode(std::string_view error) {
  // Spaces are trimmed, so " 7 " gives Item_already_owned. A code without a case, such as 0 or 12,
  // ends as Unknown.
  int code = 0;
  FromText(Trim(error), code);
  switch (code) {
    case -3:
      return Service_timeout;
    case -2:
      return Feature_not_supported;
    case -1:
      return Service_disconnected;
    case 1:
      return User_Cancelled;
    case 2:
      return Service_unavailable;
    case 3:
      return Billing_Unavailable;
    case 4:
      return Item_unavailable;
    case 5:
      return Developer_error;
    case 6:
      return Fatal_error;
    case 7:
      return Item_already_owned;
    case 8:
      return Item_not_owned;
    default:
      return Unknown;
  }
}

bool NativePurchase::MayBePaid() const {
  // Unknown is in the list, so a code that could not be translated does not rule out a payment. A
  // cancelled purchase is not.
  return errorCode == Service_disconnected || errorCode == Service_timeout ||
         errorCode == Service_unavailable || errorCode == Fatal_error || errorCode == Unknown;
}

Json NativePurchase::ForTracking() const {
  return Json().Set("sku", sku).Set("product_id", purchaseId).Set("originalJson", originalJson);
}
