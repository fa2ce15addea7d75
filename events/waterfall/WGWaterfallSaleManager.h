#pragma once
// The waterfall sale: a ladder of coin packs at falling prices, for a player who uses hints and has
// not bought lately. It starts on a rung that fits what they once paid and steps down every few
// days, until they buy. It comes on arriving in lobby or level, and before the store to a player
// who is out of coins.

#include "app/KestrelSingleton.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/data/DateTime.h"

#include <string>

class FeatureKnobs;
class WGWaterfallSalePopup;
struct PurchaseResult;

class WGWaterfallSaleManager : public KestrelSingleton<WGWaterfallSaleManager> {
 public:
  using SaleClosed = Callback<void(bool purchased)>;

  bool qahack_useMinutes = false;  // the ladder steps by minutes instead of days

  bool IsSaleWaterfallEnabled() const;
  bool CanDisplayWaterfallSale(bool oocFlow) const;
  // Out of coins it is a flyout, because the way to the store holds the windows. The callback comes
  // once, when the player is done with the sale.
  void ShowPopup(bool oocFlow, SaleClosed storeCloseCallback = {});

  // ---- for its popup ----
  std::string GetPrice() const { return purchaseModel.LocalPrice(); }
  std::string GetValue() const { return valueModel.LocalPrice(); }
  std::string GetCoins() const;
  int GetSecondsRemainingForOffer() const { return MinutesToDisplay * 60; }
  bool CanPurchaseSale() const { return canPurchase; }      // Nothing calls this yet.
  void SetCanPurchaseSale(bool can) { canPurchase = can; }  // Nothing calls this yet.
  void BuyWaterfallSpecial();

  // ---- for the debug pages ----
  int QAHACK_Interval() const { return PriceReductionInterval; }
  int QAHACK_LevelReq() const { return LevelLock; }
  bool QAHACK_Enabled() const { return waterfallEnabled; }
  bool QAHACK_OOC_Enabled() const { return waterfallOOC; }
  bool QAHACK_SeenThisSession() const { return waterFallSeen; }
  bool& QAHACK_UseMinutes() { return qahack_useMinutes; }  // Nothing calls this yet.
  int QAHACK_CurrentInterval() const { return GetSaleInterval(); }
  std::string QAHACK_CurrentShowLogic() const;
  static DateTime StartedAt();  // the earliest, while no ladder runs
  static DateTime LastSeenAt();

  void OnServerSync();
  void OnHintUsed();

 private:
  void InitKestrelSingleton() override;
  static const FeatureKnobs knobs;

  TimeSpan Step() const;
  bool BoughtLately() const;
  bool SeenLately() const;
  int GetSaleInterval() const;  // the number of the package that is due
  void GeneratePackages();
  void TellStore(bool purchased);

  void OnProcessPurchase(PurchaseModel& purchase);
  void OnPurchaseCompleted(const PurchaseModel& purchase);
  void HandlePurchaseSuccess(int coins);
  void HandlePurchaseFailure(const PurchaseResult& result);

  bool waterfallEnabled = false;
  int PriceReductionInterval = 5;  // days
  int LevelLock = 10;
  int MinutesToDisplay = 10;
  bool waterfallOOC = false;
  bool waterFallSeen = false;               // since the app started
  PurchaseModel purchaseModel, valueModel;  // the second: the same coins in the store
  bool canPurchase = true;
  Ref<WGWaterfallSalePopup> currentPopup;
  SaleClosed WGStoreProxyAction;
};
