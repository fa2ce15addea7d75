#pragma once
// Mirrors the tickets that the game server keeps for the player, and their settings. A ticket that
// the store reports as bought counts once the server has a record of it; until then the store keeps
// reporting it. Features ask WGSubscriptionManager instead.

#include "app/support/DefaultHandler.h"
#include "economy/catalogue/SubScriptionType.h"
#include "economy/purchases/PurchaseResult.h"
#include "economy/purchases/bridge/NativePurchase.h"
#include "economy/subscriptions/SubscriptionModel.h"
#include "engine/data/Lasting.h"

#include <array>

class SubscriptionHandler : public DefaultHandler<SubscriptionHandler> {
 public:
  using SubScriptionType = ::SubScriptionType;
  static constexpr std::string_view CURRENT_SUBSCRIPTIONS_KEY = "current_subscriptions";
  static constexpr int secondsUntilNextRequest = 30;

  static std::optional<SubScriptionType> TicketOf(std::string_view sku);

  // ---- the records ----
  bool IsActive(SubScriptionType kind) const;
  bool CanCollect(SubScriptionType kind) const;
  const SubscriptionModel* getCurrentModel(SubScriptionType kind) const;  // none without a record
  // Nothing calls this yet.
  const SubscriptionModel* GetSubByPackage(SubScriptionType of) const {
    return getCurrentModel(of);
  }
  std::vector<SubscriptionModel> eitherSubscription() const;  // golden first
  void SaveSubscription() const;
  void LoadCurrentSubscription();

  // ---- the settings; not stored ----
  // Who holds one that is not keeps it.
  bool IsOnSale(SubScriptionType kind) const {
    return tickets_.at(static_cast<size_t>(kind)).onSale;
  }
  int getDailyCoinAmount() const { return tickets_[0].dailyCoins; }
  int getDailyCoinAmountSilver() const { return tickets_[1].dailyCoins; }
  int getDailyGemAmount() const { return dailyGemAmount_; }
  int getSilverTicketUnlockLevel() const { return silverTicketUnlockLevel_; }
  float getPointMultiplier() const { return pointMultiplier_; }
  int freeTrialDaysGolden() const { return tickets_[0].freeTrialDays; }
  int freeTrialDaysSilver() const { return tickets_[1].freeTrialDays; }
  bool freeTrialEnabledGolden() const { return freeTrialDaysGolden() > 0; }
  bool freeTrialEnabledSilver() const { return freeTrialDaysSilver() > 0; }

  // ---- the server's state ----
  void GetSubscription();  // at most once in secondsUntilNextRequest
  void OnGetSubscription(const Json& answer);
  void UpdateSubscriptionModel(const Json& record);
  void OnServerResponded();
  void UpdateOnSceneChanged();
  void UpdateNextSubscription();
  static inline Lasting<Steps<>> Renewed;  // one that was over goes on

  // ---- the day's reward ----
  void CollectSubscription(SubScriptionType kind);
  Event<const Json&> onSubscriptionCollectAttempt;  // the answer; null for none
  // The server has booked a reward that this save doesn't have.
  Event<SubScriptionType> onLostCollectFound;

  // ---- buying ----
  static inline Lasting<Steps<>> TrialStarted;
  void ProcessPurchase(const NativePurchase& purchase);
  void PurchaseFailed(const NativePurchase&) { onSubscriptionPurchaseComplete(false); }
  static void RegisterPurchase(const PurchaseModel& purchase);
  Event<bool> onSubscriptionPurchaseComplete;

  void AwakeLogic() override;

 private:
  struct Ticket {
    int dailyCoins = 0;
    int freeTrialDays = 3;
    bool onSale = true;
    std::optional<SubscriptionModel> record;
    std::optional<NativePurchase> bought;  // waits for the server's record
    bool collecting = false;
    bool unanswered = false;  // the last collect
  };
  bool AreAllActive() const;  // those with a record
  Ticket& Of(SubScriptionType kind) { return tickets_.at(static_cast<size_t>(kind)); }

  void RequestState();
  void UpdateSettings(const Json& settings, SubScriptionType kind);
  void UpdateTrialData(const Json& trial, SubScriptionType kind);
  void UpdateSubData(const Json& state, SubScriptionType kind);
  void OnCollectSubscription(const Json& answer, SubScriptionType kind);
  void GiveLostReward(SubScriptionType kind);
  void AwaitRecord(int attempt);
  void CompletePurchase(SubScriptionType kind);
  void TellPending(SubScriptionType kind);

  std::array<Ticket, 2> tickets_{{{.dailyCoins = 1000}, {.dailyCoins = 325}}};
  int dailyGemAmount_ = 120;
  int silverTicketUnlockLevel_ = 375;  // -1: never
  float pointMultiplier_ = 2;

  DateTime lastUpdated_, lastServerCall_;
  bool isExpiryOpen_ = false;  // since an expiry, or an offline start: the server has not answered
  bool econUpdated_ = false;
};
