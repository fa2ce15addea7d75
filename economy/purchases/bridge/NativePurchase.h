#pragma once
// What a store says about one transaction, whichever store it is: a product that was bought, or
// why none was.

#include "engine/data/Json.h"
#include "engine/data/Names.h"

#include <string>
#include <string_view>

enum class NativePurchaseErrorCode {
  Not_An_Error,
  Error_Base,
  No_Internet,
  User_Cancelled,
  Remote_Exception,
  Unknown = 6,
  iOS_error,
  Not_Initialized,
  Billing_Unavailable,
  Developer_error,
  Fatal_error,
  Feature_not_supported,
  Item_already_owned,
  Item_not_owned,
  Item_unavailable,
  Service_disconnected,
  Service_timeout,
  Service_unavailable,
};
ENUM_NAMES(NativePurchaseErrorCode, Not_An_Error, Error_Base, No_Internet, User_Cancelled,
           Remote_Exception, Unknown, iOS_error, Not_Initialized, Billing_Unavailable,
           Developer_error, Fatal_error, Feature_not_supported, Item_already_owned, Item_not_owned,
           Item_unavailable, Service_disconnected, Service_timeout, Service_unavailable)

struct NativePurchase {
  static constexpr std::string_view Platform = "android";

  NativePurchase() = default;
  NativePurchase(NativePurchaseErrorCode errorCode, std::string_view errorString)
      : errorCode(errorCode), errorString(errorString) {}
  // None, with an error in the log, for a product that the catalogue does not have.
  static std::optional<NativePurchase> Of(std::string_view sku);
  // Of the store's response code.
  static NativePurchaseErrorCode setNavitePurchaseErrorCode(std::string_view error);

  NativePurchaseErrorCode errorCode = NativePurchaseErrorCode::Not_An_Error;
  std::string errorString;
  // After this failure the store may yet report the purchase as paid.
  bool MayBePaid() const;

  std::string purchaseId, sku;
  std::string packageName;  // of the app
  std::string token;        // names this one purchase at the store
  std::string player;       // for whom it was bought; empty when nobody said so
  std::string originalJson;
  bool isSubscription = false, isConsumable = false;
  bool isPending = false;       // not paid yet
  bool isAcknowledged = false;  // some installation has given the goods

  Json ForTracking() const;
};
