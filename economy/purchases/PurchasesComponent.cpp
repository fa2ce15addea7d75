/*
 * Gets billing ready: Init starts it with the key from the app's configuration, and after that the
 * store hears which SKUs exist and is asked about them in a separate, later step. A return to the
 * app repeats Init alone, not the SKUs or the query.
 */
#include "economy/purchases/PurchasesComponent.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/timing/AsyncExecution.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "net/Logger.h"

static const AppComponentOf<PurchasesComponent> component(kAllGames, "PurchasesComponent", 1);

// The store of a desktop takes any key, but billing does not start without one.
static const Step key(kAllGames, AppConfigs::Defaults(), 0, [](AppConfigs& configs) {
  configs.appConfig->Free_Android.googlePlayKey = "desktop";
});

static void Init() {
  App::Purchases()->Init(App::Configuration()->appConfig->Free_Android.googlePlayKey);
}

static std::string Listed(const std::vector<std::string>& names) {
  return JsonList(names).WritePretty();
}

PurchasesComponent::PurchasesComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "PurchasesComponent";
}

void PurchasesComponent::initializeOnMainThread() {
  Init();
  App::Purchases()->SetLogging(true);
  App::Purchases()->SetPurchaseables(StoreConfig::Current().GetSkus());
  AsyncExecution::Instance()->Async({this, &PurchasesComponent::QueryInventory}, 1);
}

void PurchasesComponent::onApplicationPause(bool paused) {
  // Nothing here checks whether billing is already up, so the manager's Init has to bear being
  // called again.
  if (!paused) Init();
}

void PurchasesComponent::QueryInventory() {
  const StoreConfig& config = StoreConfig::Current();
  Log::Info("SKUS ", Listed(config.GetSkus()));
  // One-time products and subscriptions go as two lists, though SetPurchaseables got them as one.
  App::Purchases()->QueryInventory(config.GetSkusBy(ProductDetails::Category::INAPP),
                                   config.GetSkusBy(ProductDetails::Category::SUBS));
  if (Logger::Store) Log::Info("IDS ", Listed(config.GetIds()));
}
