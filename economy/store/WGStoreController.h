#pragma once
// Between the screens that sell packs and the purchases: it lists the packs of each kind, starts
// their purchase, and tells the store screen how it ended.

#include "app/KestrelSingleton.h"
#include "economy/purchases/Checkout.h"

#include <string>
#include <vector>

class WGStoreController : public KestrelSingletonSelfGenerating<WGStoreController> {
 public:
  using Packs = std::vector<PurchaseModel>;

  // While it is set, failures are shown by it instead of the store screen: a title and a message.
  Callback<void(const std::string&, const std::string&)> OnStorePurchaseFailed;

  static Packs RetrievePurchasePacks();  // coins, at the prices that this game lists
  static Packs RetrieveGemPurchasePacks();
  static Packs RetrievePetsFoodPurchasePacks();
  static Packs RetrieveSpinPurchasePacks();  // none in a game without spins
  static Packs RetrieveDiceRollsPurchasePacks();
  static Packs PurchaseModelsFromPacks(const std::vector<JsonDictionary>& packs);

  // The store screen shows how it ends, or else the screen that asks.
  void Purchase(PurchaseModel purchase);
  void Purchase(PurchaseModel purchase, Object* asker, Checkout::Then then);
  void HandlePurchaseFailed(const std::string& title, const std::string& message);
  static bool OpenStore(bool forceShowNext);  // Nothing calls this yet.

  void OnCreated() override;

 private:
  void OnPurchaseCompleted(const PurchaseModel& purchase);
  void OnPurchaseEnded(const PurchaseResult& result);
};
