#include "economy/purchases/bridge/GoogleIAP.h"

#include "economy/purchases/bridge/GoogleIAPManager.h"
#include "engine/data/Log.h"

namespace KVQ::Billing {

static void Call(void (*method)(std::string_view, std::string_view), std::string_view argument) {
  if (const GoogleIAPManager* receiver = GoogleIAPManager::Instance())
    method(receiver->name(), argument);
  else
    Log::Error("GoogleIAP: GoogleIAPManager.Instance event callback listener is null");
}

bool GoogleIAP::init(std::string_view key) {
  const GoogleIAPManager* const receiver = GoogleIAPManager::Instance();
  if (!receiver) return false;
  Log::Info(receiver->name());
  return Guard::Run(receiver, [&] { BillingPlugin::init(key, receiver->name()); });
}

void GoogleIAP::purchaseProduct(std::string_view sku) {
  Log::Info("GoogleIAP purchaseProduct:", sku);
  Call(&BillingPlugin::purchaseProduct, sku);
}

void GoogleIAP::subscribe(std::string_view sku) {
  Log::Info("GoogleIAP Subscribe:", sku);
  Call(&BillingPlugin::subscribe, sku);
}

void GoogleIAP::consumeProduct(std::string_view purchaseToken) {
  Call(&BillingPlugin::consumeProduct, purchaseToken);
}

void GoogleIAP::AcknowledgeProduct(std::string_view purchaseToken) {
  Call(&BillingPlugin::acknowledgeProduct, purchaseToken);
}

void GoogleIAP::queryInventory(const std::vector<std::string>& products,
                               const std::vector<std::string>& subscriptions) {
  BillingPlugin::queryInventory(products, subscriptions);
}

void GoogleIAP::queryHistory() {
  BillingPlugin::queryHistory();
}

}  // namespace KVQ::Billing
