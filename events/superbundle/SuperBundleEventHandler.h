#pragma once
// The super bundle: coins (or gems) and golden currency at one low price, for players who have not
// bought for a while and are short of coins. Its countdown begins when the player first sees it;
// after that, or the purchase, it hides until the next cycle. A cycle outlives the event's run.

#include "events/frame/list/EventListItemContent.h"
#include "events/frame/offer/OfferHandler.h"

class SuperBundleEventHandler : public OfferHandler {
 public:
  static constexpr std::string_view EVENT_ID = "SuperBundle";
  static inline Ref<SuperBundleEventHandler> Instance;

  // ---- the offer ----
  // Nothing calls this yet.
  const std::optional<PurchaseModel>& GetPurchaseModel() const { return purchaseModel; }
  const std::string& GetUsualPrice() const { return priceUsual; }
  int GetDiscountPercent() const { return discount; }
  int GetCoinReward() const { return coinReward; }
  int GetGoldReward() const { return goldReward; }
  DateTime GetBundleExpireTime() { return GetTimeEnd(); }

  // For the store, when coins have run out: shows it, if there is one.
  bool CanShowSuperBundleOnStoreOOCFlow(Action closed = {});
  bool CheckAndShowPopup(TrackerPurchasePoints point, bool flyout, Action closed = {});

  void Init(const EventRecord& record) override;
  void OnEventEnded() override;
  bool IsEventHidden() override { return !isShowing || GetTimeLeft() <= TimeSpan(); }
  bool OverrideEventButton() override { return true; }
  DateTime GetTimeEnd() override;
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override;
  void OnMenuLoaded() override { UpdateStateLogic(); }
  void OnGameSceneBegan() override { UpdateStateLogic(); }
  void OnMainMenuButtonPressed(bool connected) override;
  void OnGameButtonPressed(bool connected) override;
  void OnMyEventPopupClosed() override;
  void OnPurchaseCompleted(const PurchaseModel&) override { UpdateStateLogic(); }
  void AppendLevelCompleteData(Json& facts) override;
  std::string GetHackPanelEventData() override;

  // ---- for its claim to a purchase ----
  static bool RebuildPurchase(PurchaseModel& purchase);
  static void OnPurchaseSuccess(const PurchaseModel& purchase);

 private:
  void UpdateStateLogic();
  bool StartCycle();
  bool isLapsedOrNonPurchaser() const { return IsLapsed(lapseDurationDays); }
  bool isUnderCoinLimit() const;
  bool DetermineBundle();
  bool SetPurchaseModel(std::string_view id);
  void AddGoods(PurchaseModel& purchase) const override;
  void ShowPopup(TrackerPurchasePoints point, bool flyout, Action closed = {});
  void SetNotification();

  // From the event's data.
  int playerSpendLow = 399, playerSpendHigh = 899;  // cents
  int lapseDurationDays = 14, bundleDurationMinutes = 240, featureCooldownDays = 7;
  int promptCooldownSecs = 120;
  Decimal coinBalanceCriterion = 3500;

  std::string priceUsual;
  int discount = 0, coinReward = 0, goldReward = 0;
  bool isShowing = false;
  DateTime nextPrompt;
};

class EventListItemContentSuperBundle : public EventListItemContent {};
