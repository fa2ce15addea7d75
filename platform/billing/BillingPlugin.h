#pragma once
// The billing plugin of the device, as the game calls it. Nothing is returned: in a later frame the
// plugin sends a message to the scene object of the given name, where the function of the message's
// name is called. On a desktop, DesktopStore stands behind it.
//
//   init                 BillingSupported
//   queryInventory       QueryInventorySucceeded, queryInventoryFailed
//   purchaseProduct,
//   subscribe            PurchaseSucceeded, PurchaseFailed
//   queryHistory         PurchaseSucceeded, with all that the store still holds
//   consumeProduct       ConsumePurchaseSucceeded, ConsumePurchaseFailed
//   acknowledgeProduct   AcknowledgePurchaseSucceeded, AcknowledgePurchaseFailed

#include "engine/scene/Notices.h"

#include <string>
#include <string_view>
#include <vector>

struct BillingMessage : Notice {
  explicit BillingMessage(std::string payload) : payload(std::move(payload)) {}
  std::string payload;  // mostly JSON
};

class BillingPlugin {
 public:
  static void init(std::string_view key, std::string_view receiver);
  // `player` is for whom it is: the store keeps that with the purchase, and reports it.
  static void purchaseProduct(std::string_view receiver, std::string_view sku,
                              std::string_view player);
  static void subscribe(std::string_view receiver, std::string_view sku, std::string_view player);
  static void consumeProduct(std::string_view receiver, std::string_view purchaseToken);
  static void acknowledgeProduct(std::string_view receiver, std::string_view purchaseToken);
  static void queryInventory(const std::vector<std::string>& products,
                             const std::vector<std::string>& subscriptions);
  static void queryHistory();
};
