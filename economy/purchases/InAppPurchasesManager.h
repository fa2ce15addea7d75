#pragma once
// Between the game and the store's bridge, reached as App::Purchases(). It keeps what must outlive
// a kill: the purchases that were started, and the tokens of those whose goods were given. The
// store reports a purchase until it is consumed, and it is consumed only once its token is on disk
// and with the game server, together with the goods; so goods come once, whenever the game ends and
// wherever the player goes on.

#include "economy/purchases/PurchaseResult.h"
#include "economy/purchases/bridge/NativePurchase.h"
#include "engine/scene/Callback.h"

#include <memory>

class PurchasesBridge;
namespace KVQ::Billing {
struct GoogleSkuInfo;
}

class InAppPurchasesManager : public Object {
 public:
  static constexpr std::string_view PURCHASE_PREF_KEY = "iap_unresolved";
  static constexpr std::string_view ANDROID_PROCESSED_TOKENS = "iap_android_tokens";
  static constexpr size_t MAX_SAVED_TOKENS = 30;
  using Listener = Callback<void(const NativePurchase&)>;
  using Skus = std::vector<std::string>;

  InAppPurchasesManager();
  ~InAppPurchasesManager() override;
  static InAppPurchasesManager* Instance();

  // From the start of a purchase until its outcome is told. Leaving for the store's own screen is
  // not leaving the game.
  static bool inPurchaseIntent();

  // ---- billing ----
  void Init(std::string_view key);
  bool Initialized() const { return initialized_; }
  void SetInitialized() { initialized_ = true; }
  bool Logging() const { return logging_; }  // Nothing calls this yet.
  void SetLogging(bool logging);
  void Log(std::string_view message) const;
  void QueryInventory(const Skus& prodSkus, const Skus& subSkus);
  void QueryHistory();  // the store reports again all that it still holds
  void SetPurchaseables(const Skus& packs);
  void RestorePreviousPurchases();  // Nothing calls this yet.

  // ---- what the store reports ----
  void addPurchaseListener(Listener successCallback, Listener errorCallback);
  void addSubscriptionListener(Listener subscriptionSuccessCallback, Listener errorCallback);
  // Nothing calls this yet.
  void RemovePurchaseListeners(const Listener& successCallback, const Listener& errorCallback);
  void notify(bool success, const NativePurchase& purchaseInfo);
  void notifySubscription(bool success, const NativePurchase& purchaseInfo);
  // The handlers have made up their mind about a purchase, of a package or of a ticket.
  Event<const PurchaseResult&> settled;

  // ---- whose they are ----
  // What the store reports late, it reports to whoever plays here then. So each order names its
  // buyer, and what another one has bought stays at the store until he is back.
  static std::string Buyer();  // empty while the server has not named him yet
  // Who ordered before that is the first one who is named here afterwards. To be called at each
  // start, and when the server has named him.
  static void NoteName();
  static bool IsForThisPlayer(const NativePurchase& purchase);
  // From the server. What he has ordered as a guest, in a game that he left for this one, is his.
  void HearOfBuyers(const Json& names);
  bool WaitsForAnother(std::string_view sku) const;

  // ---- purchases that were started ----
  const std::optional<PurchaseModel>& CurrentPurchase() const { return currentPurchase_; }
  std::optional<PurchaseModel> DeserializeCurrentPurchaseFromPrefs() const;
  void ClearPurchaseFromPrefs();
  void SetAsideStoredPurchase();  // this device keeps it, whichever save or player comes
  // The last one of that package, in this run or an earlier one, that may still be paid.
  std::optional<PurchaseModel> StartedPurchase(std::string_view packageId) const;
  bool IsAnswering() const { return answering_; }  // the report now told is the one waited for

  // ---- purchases that were given ----
  // In the same frame as the goods; forgets that it was started. See Receipts for `goods`.
  void MarkGranted(const NativePurchase& purchase, const Json& goods = {});
  // After the last of the goods: no copy of the save may know the purchase without them.
  // What came along from another device is no deed here.
  void SaveGoods(bool isNew = true);
  bool IsGranted(std::string_view token) const;
  bool MayBeForgotten(std::string_view token) const;  // by the store
  bool CanBuyAgain(std::string_view sku) const;       // false while it may not forget the last one
  void AddTracked(const std::string& token);
  bool IsTracked(std::string_view token) const;

 private:
  friend class PurchaseProxy;
  bool Purchase(const PurchaseModel& purchase);

  void Tell(Event<const NativePurchase&>& listeners, bool success, const NativePurchase& info);
  void HandleGooglequeryInventorySucceededEvent(
      const std::vector<KVQ::Billing::GoogleSkuInfo>& skus);

  std::unique_ptr<PurchasesBridge> purchasesBridge_;
  bool initialized_ = false, logging_ = false, answering_ = false;
  Event<const NativePurchase&> successCallbacks_, errorCallbacks_;
  Event<const NativePurchase&> subscriptionsSuccessCallbacks_, subscriptionsErrorCallbacks_;
  std::optional<PurchaseModel> currentPurchase_;
  std::string underWay_;  // the product that the store is asked for
  std::vector<std::string> tracked_;
};
