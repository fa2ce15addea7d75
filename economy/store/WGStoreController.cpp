#include "economy/store/WGStoreController.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/support/KVQDebug.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/PurchaseProxy.h"
#include "economy/purchases/PurchaseResult.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Log.h"

DESCRIBE(WGStoreController, Component) {}

// ---- the packs ----

WGStoreController::Packs WGStoreController::PurchaseModelsFromPacks(
    const std::vector<JsonDictionary>& packs) {
  return Packs(packs.begin(), packs.end());
}

static WGStoreController::Packs PacksOf(std::string_view kind) {
  const std::vector<JsonDictionary> packs = PackagesManager::GetPackages(kind);
  if (packs.empty())
    Log::Error(
        "No packages found in PackagesManager.GetPackages()... PROBABLY NOT THE RIGHT GAME OR "
        "SOMETHING.");
  return WGStoreController::PurchaseModelsFromPacks(packs);
}

WGStoreController::Packs WGStoreController::RetrievePurchasePacks() {
  const Packs packs = MetaGame().FilterStoreCreditPacksPerGame(PacksOf("credits"));
  PackagesManager::GetBestValuePackPrice(packs);  // which it remembers for the items
  return packs;
}

WGStoreController::Packs WGStoreController::RetrieveGemPurchasePacks() {
  return PacksOf("gems");
}

WGStoreController::Packs WGStoreController::RetrievePetsFoodPurchasePacks() {
  return PacksOf("pets_food");
}

WGStoreController::Packs WGStoreController::RetrieveSpinPurchasePacks() {
  return MetaGame().supportsSpins() ? PacksOf("spins") : Packs();
}

WGStoreController::Packs WGStoreController::RetrieveDiceRollsPurchasePacks() {
  return PacksOf("dice_rolls");
}

// ---- buying ----

bool WGStoreController::OpenStore(bool forceShowNext) {
  WGStoreProxy::Open(PurchasePoint::current, {.showNext = forceShowNext});
  return true;
}

void WGStoreController::OnCreated() {
  object()->Survive();
  PurchasesHandler::OnPurchaseCompleted.Add(this, &WGStoreController::OnPurchaseCompleted);
  InAppPurchasesManager::Instance()->settled.Add(this, &WGStoreController::OnPurchaseSettled);
}

bool WGStoreController::Purchase(PurchaseModel purchase) {
  purchase.AddInstruction(PurchaseCommands::Store_Purchase);
  if (PurchaseProxy::Purchase(purchase)) {
    NotificationCenter::DefaultCenter()->PostNotification(this, "OnInAppPurchaseStarted");
    return true;
  }
  const PurchaseResult offline{PurchaseResult::kOffline, {}};
  HandlePurchaseFailed(offline.title(), offline.message());
  return false;
}

static bool IsOurs(const PurchaseModel& purchase) {
  return purchase.ContainsInstruction(PurchaseCommands::Store_Purchase);
}

void WGStoreController::OnPurchaseCompleted(const PurchaseModel& purchase) {
  if (!IsOurs(purchase)) return;
  KVQDebug::Log("WGStoreController.PurchasesHandler_OnPurchaseCompleted :: " +
                purchase.ToShortString());
  if (auto* const store = GameStoreUI::Instance()) store->DisplayPurchaseSuccess(purchase);
}

// Whatever the reason: nothing has come, and the player may go on.
void WGStoreController::OnPurchaseSettled(const PurchaseResult& result) {
  if (result.bought() || !IsOurs(result.purchase)) return;
  Log::Info("WGStoreController.OnPurchaseSettled :: ", result.purchase.ToShortString());
  if (result.needsMessage()) return HandlePurchaseFailed(result.title(), result.message());
  if (auto* const store = GameStoreUI::Instance()) store->AllowPurchases();
}

void WGStoreController::HandlePurchaseFailed(const std::string& title, const std::string& message) {
  auto* const store = GameStoreUI::Instance();
  if (OnStorePurchaseFailed) {
    OnStorePurchaseFailed(title, message);
    if (store) store->AllowPurchases();
  } else if (store) {
    store->DisplayPurchaseFail(title, message);
  }
}
