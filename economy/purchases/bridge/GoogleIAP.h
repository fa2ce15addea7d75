#pragma once
// The game's calls to the billing plugin. The answers come to GoogleIAPManager.

#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Billing {

class GoogleIAP {
 public:
  static bool init(std::string_view key);  // whether the call went through
  // For the player who is here; the purchase names him wherever it is reported.
  static void purchaseProduct(std::string_view sku);
  static void subscribe(std::string_view sku);
  static void consumeProduct(std::string_view purchaseToken);
  static void AcknowledgeProduct(std::string_view purchaseToken);
  static void queryInventory(const std::vector<std::string>& products,
                             const std::vector<std::string>& subscriptions);
  static void queryHistory();
};

}  // namespace KVQ::Billing
