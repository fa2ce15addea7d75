/*
 * Passes the game's requests on to BillingPlugin together with the name of the GoogleIAPManager
 * object, which is where the answers arrive. Requests about a single product go through Call,
 * which only logs an error when that object does not exist. The two queries name no receiver and
 * go straight to the plugin.
 */
#include "economy/purchases/bridge/GoogleIAP.h"

#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/bridge/GoogleIAPManager.h"
#include "engine/data/Log.h"

namespace KVQ::Billing {

// type_identity_t keeps the arguments out of template deduction. Texts follows from the plugin
// method's signature alone, and the arguments convert to it.
template <class... Texts>
static void Call(void (*method)(std::string_view, Texts...),
                 const std::type_identity_t<Texts>&... texts) {
  if (const GoogleIAPManager* receiver = GoogleIAPManager::Instance())
    method(receiver->name(), texts...);
  else
    Log::Error("GoogleIAP: GoogleIAPManager.Instance event callback listener is null");
}

bool GoogleIAP::init(std::string_view key) {
  const GoogleIAPManager* const receiver = GoogleIAPManager::Instance();
  if (!receiver) return false;
  Log::Info(receiver->name());
  // True means no more than that the call was made. Word that billing works comes separately, as
  // billingSupportedEvent.
  return Guard::Run(receiver, [&] { BillingPlugin::init(key, receiver->name()); });
}

void GoogleIAP::purchaseProduct(std::string_view sku) {
  Log::Info("GoogleIAP purchaseProduct:", sku);
  Call(&BillingPlugin::purchaseProduct, sku, InAppPurchasesManager::Buyer());
}

void GoogleIAP::subscribe(std::string_view sku) {
  Log::Info("GoogleIAP Subscribe:", sku);
  Call(&BillingPlugin::subscribe, sku, InAppPurchasesManager::Buyer());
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
