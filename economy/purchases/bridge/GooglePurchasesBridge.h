#pragma once
// The bridge to the store of Android. It takes the purchases that the store reports one at a time:
// the manager's listeners give the goods, the save goes to disk and to the game server, and only
// then is the store told that it may forget the purchase.

#include "economy/purchases/bridge/GoogleIAPManager.h"
#include "economy/purchases/bridge/PurchasesBridge.h"

#include <deque>
#include <set>

class GooglePurchasesBridge : public PurchasesBridge, public PluginObserver {
 public:
  explicit GooglePurchasesBridge(InAppPurchasesManager& manager);

  void init(std::string_view key) override;
  void queryInventory(const Skus& productSkus, const Skus& subSkus) override;
  void queryHistory() override;
  void Purchase(std::string_view sku) override;
  void Subscribe(std::string_view sku) override;
  void Consume(const NativePurchase& purchase) override;
  std::optional<NativePurchase> BuildPurchase(std::string_view json) const override;
  bool HoldsGiven(std::string_view sku) const override;
  bool HoldsAnothers(std::string_view sku) const override;
  void setPurchasePackages(const Skus& purchasePackages) override;

  PluginObserverManager::ObserverType getType() const override {
    return PluginObserverManager::ObserverType::PurchaseBridge;
  }
  std::string pluginName() const override { return "Google Play Store"; }
  std::string errorMessage() const override;
  bool isWorking() const override;
  bool isInitialized() const override { return initialized_; }

  Skus currentSKUs;

 private:
  void OnBillingSupported();
  void OnPurchaseSucceeded(const KVQ::Billing::GooglePurchase& purchase);
  void OnPurchaseFailed(const std::string& error);
  void OnConsumeAnswered();
  void TakeQueued();

  bool initialized_ = false;
  std::deque<KVQ::Billing::GooglePurchase> pendingPurchases_;  // wait for their turn
  std::optional<NativePurchase> cachedPurchase_;               // in work
  std::set<std::string, std::less<>> given_;                   // products, not consumed yet
  std::set<std::string, std::less<>> anothers_;                // products that wait for a player
};
