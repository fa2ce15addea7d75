#pragma once
// The object to which the billing plugin sends its messages. It reads their JSON and raises an
// event for each; the store's bridge listens.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"
#include "engine/data/Lasting.h"
#include "platform/billing/BillingPlugin.h"

namespace KVQ::Billing {

struct GoogleSkuInfo {
  explicit GoogleSkuInfo(const Json& product);
  static std::vector<GoogleSkuInfo> fromList(const Json& items);
  std::string ToString() const;

  std::string title, price, type, description, sku, priceCurrencyCode;
  int64_t priceAmountMicros;
};

struct GooglePurchase {
  enum class GooglePurchaseState { Unspecified, Purchased, Pending };

  explicit GooglePurchase(const Json& purchase);
  std::string ToString() const;

  std::string packageName, orderId, sku, developerPayload, type;
  int64_t purchaseTime;  // milliseconds since 1970
  int state;
  GooglePurchaseState purchaseState;
  bool isAcknowledged;
  std::string purchaseToken, originalJson;
};

class GoogleIAPManager : public KestrelSingletonSelfGenerating<GoogleIAPManager> {
 public:
  using Text = const std::string&;
  struct Events {
    Event<> billingSupportedEvent;
    Event<Text> billingNotSupportedEvent;
    Event<const std::vector<GoogleSkuInfo>&> queryInventorySucceededEvent;
    Event<Text> queryInventoryFailedEvent;
    Event<const GooglePurchase&> purchaseSucceededEvent;
    // With the response code and the token.
    Event<Text, Text> consumePurchaseSucceededEvent, acknowledgePurchaseSucceededEvent;
    // With the error code.
    Event<Text> purchaseFailedEvent, consumePurchaseFailedEvent, AcknowledgePurchaseFailedEvent;
  };
  static inline Lasting<Events> events;
  static bool logEnabled;

  // ---- called by name ----
  void BillingSupported();
  void QueryInventorySucceeded(BillingMessage& message);
  void queryInventoryFailed(BillingMessage& message);  // Nothing calls this yet.
  void PurchaseSucceeded(BillingMessage& message);
  void PurchaseFailed(BillingMessage& message);
  // Nothing calls these yet.
  void ConsumePurchaseSucceeded(BillingMessage& message);
  void AcknowledgePurchaseSucceeded(BillingMessage& message);
  void ConsumePurchaseFailed(BillingMessage& message);
  void AcknowledgePurchaseFailed(BillingMessage& message);

  void OnCreated() override { object()->Survive(); }
};

}  // namespace KVQ::Billing
