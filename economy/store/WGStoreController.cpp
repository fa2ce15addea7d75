/*
 * Turns catalogue entries into purchase models and takes store purchases through Checkout. Each is
 * marked with an instruction on its way there, by which the handler of completed purchases tells
 * it from those made elsewhere. Success is shown from that event, failure from the callback given
 * to Checkout. The store screen is looked up again each time, since it may be gone when an answer
 * comes.
 */
#include "economy/store/WGStoreController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/KVQDebug.h"
#include "economy/catalogue/PackagesManager.h"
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
  // An empty list is logged but still returned, so callers must cope with no packs.
  if (packs.empty())
    Log::Error(
        "No packages found in PackagesManager.GetPackages()... PROBABLY NOT THE RIGHT GAME OR "
        "SOMETHING.");
  return WGStoreController::PurchaseModelsFromPacks(packs);
}

WGStoreController::Packs WGStoreController::RetrievePurchasePacks() {
  const Packs packs = MetaGame().FilterStoreCreditPacksPerGame(PacksOf("credits"));
  // Works on the filtered list, so that a pack this game leaves out can't set the best price.
  // ShowMarks asks for that price later without passing a list.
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
  // Asks the game first, so that one without spins doesn't log the error in PacksOf.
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
}

void WGStoreController::Purchase(PurchaseModel purchase) {
  Purchase(std::move(purchase), GameStoreUI::Instance(),
           [this](const PurchaseResult& result) { OnPurchaseEnded(result); });
}

void WGStoreController::Purchase(PurchaseModel purchase, Object* asker, Checkout::Then then) {
  // Marks this method's own copy; the caller's pack stays as it was.
  purchase.AddInstruction(PurchaseCommands::Store_Purchase);
  Checkout::Buy(asker, std::move(purchase), std::move(then), Checkout::kSilent);
}

// Also for one that was pending, and is paid while the player looks at the store.
void WGStoreController::OnPurchaseCompleted(const PurchaseModel& purchase) {
  auto* const store = GameStoreUI::Instance();
  // Dice or offers bought outside the store may still change what it displays, so its balances are
  // refreshed, but it shows no success for them.
  if (!purchase.ContainsInstruction(PurchaseCommands::Store_Purchase)) {
    if (store) store->ShowBalances();
    return;
  }
  KVQDebug::Log("WGStoreController.PurchasesHandler_OnPurchaseCompleted :: " +
                purchase.ToShortString());
  if (store) store->DisplayPurchaseSuccess(purchase);
}

// Whatever the reason: nothing has come, and the player may go on.
void WGStoreController::OnPurchaseEnded(const PurchaseResult& result) {
  // Success is left to OnPurchaseCompleted, which would otherwise show it a second time.
  if (result.bought()) return;
  Log::Info("WGStoreController.OnPurchaseEnded :: ", result.purchase.ToShortString());
  if (result.needsMessage()) return HandlePurchaseFailed(result.title(), result.message());
  if (auto* const store = GameStoreUI::Instance()) store->AllowPurchases();
}

void WGStoreController::HandlePurchaseFailed(const std::string& title, const std::string& message) {
  auto* const store = GameStoreUI::Instance();
  // Where the callback shows the failure, the store only has to allow purchases again. With
  // neither callback nor store, nothing is shown.
  if (OnStorePurchaseFailed) {
    OnStorePurchaseFailed(title, message);
    if (store) store->AllowPurchases();
  } else if (store) {
    store->DisplayPurchaseFail(title, message);
  }
}
