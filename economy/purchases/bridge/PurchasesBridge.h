#pragma once
// What the purchases manager asks of a store. As it stands it is a store in which everything is
// bought at once; each real one derives from it.

#include "economy/purchases/bridge/NativePurchase.h"
#include "engine/scene/Object.h"
#include "platform/PluginObserver.h"

#include <vector>

class InAppPurchasesManager;

class PurchasesBridge : public Object {
 public:
  using Skus = std::vector<std::string>;

  explicit PurchasesBridge(InAppPurchasesManager& manager) : manager(manager) {}

  virtual void init(std::string_view) {}
  virtual void queryInventory(const Skus& productSkus, const Skus& subSkus);
  virtual void queryHistory() {}
  virtual void Purchase(std::string_view sku);
  virtual void Subscribe(std::string_view sku) { PurchasesBridge::Purchase(sku); }
  virtual void RestorePreviousTransactions() {}
  virtual void Consume(const NativePurchase& nativePurchase);
  virtual std::optional<NativePurchase> BuildPurchase(std::string_view parameters) const;
  // One that was bought and given. The store sells it again only once it may forget that.
  virtual bool HoldsGiven(std::string_view) const { return false; }
  // One that another player has bought here, and that waits for him.
  virtual bool HoldsAnothers(std::string_view) const { return false; }
  virtual void setLogging(bool logging) { isLogging = logging; }
  virtual void setPurchasePackages(const Skus&) {}

 protected:
  void NotifyManagers(bool success, const NativePurchase& purchase);
  void Log(std::string_view message) const;

  InAppPurchasesManager& manager;
  bool isLogging = false;
};

// Nothing uses this yet. Only tells the debug panel how it is; no build has this store yet.
class ApplePurchasesBridge : public PurchasesBridge, public PluginObserver {
 public:
  using PurchasesBridge::PurchasesBridge;

  PluginObserverManager::ObserverType getType() const override {
    return PluginObserverManager::ObserverType::PurchaseBridge;
  }
  std::string pluginName() const override { return "Apple Store"; }
  std::string errorMessage() const override { return "Not initialized!"; }
  bool isWorking() const override { return false; }
  bool isInitialized() const override { return false; }
};
