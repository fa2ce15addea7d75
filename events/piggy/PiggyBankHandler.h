#pragma once
// The piggy bank: golden currency fills it, and the full piggy is for sale for a few hours, with a
// fixed amount of coins (or gems) and golden currency. It is for players who are short of coins.
// Their last purchase chooses the price, their level the size.

#include "events/frame/list/EventListItemContent.h"
#include "events/piggy/PiggyHandlerBase.h"

class PiggyBankHandler : public PiggyHandlerBase {
 public:
  static inline Ref<PiggyBankHandler> Instance;
  static bool& hackIgnoreLastPurchase;

  PiggyBankHandler();

  // ---- the offer ----
  std::string PackageName;  // for tracking: "Lapsed2 Mid"
  Decimal CoinReward;       // or gems
  int GoldReward = 0;
  std::string PriceUsual;
  int Discount = 0;  // percent
  bool BundleReady() const { return full(); }
  const std::string& PriceUsualString() const { return PriceUsual; }
  DateTime BundleExpireTime() const { return bundleExpireTime; }

  // ---- from the event's data ----
  int playerSpendLow = 399, playerSpendHigh = 899;  // cents
  int playerLevelLow = 1125, playerLevelHigh = 2000;
  int goldCurrencyTargetLow = 100, goldCurrencyTargetMid = 230, goldCurrencyTargetHigh = 450;
  Decimal coinBalanceCriterion = 3500, dailyCoinSpentCriterion = 120;
  int bundleDurationMinutes = 240;
  int unlockLevel = -1;

  bool IsEventValid() override;
  void End() override;
  DateTime GetTimeEnd() override { return full() ? bundleExpireTime : DateTime::Latest(); }
  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnLevelCompleteRewardAnimFinished() override { OfferAfterLevel(true); }
  void AppendLevelCompleteData(Json& facts) override;

  // ---- for the debug pages ----
  void HackSetBundleAlmostReady() { SetAlmostFull(); }
  static void HackResetFeatureCooldown();
  static void HackIgnoreLastPurchaseDate() { hackIgnoreLastPurchase = !hackIgnoreLastPurchase; }
  static std::string HackNextAvailableDate();

  // ---- for its claim to a purchase ----
  static bool RebuildPurchase(PurchaseModel& purchase);
  static void OnBought(const PurchaseModel& purchase);

 private:
  bool ParseEventData(const Json& data) override;
  void ParseV1SplitEcon(const Json& econ);
  bool HasLapsedPurchase() const override;
  bool HasPassedCoinCriteria() const;
  bool DetermineBundle() override;
  void SetPurchaseModel();
  void AddGoods(PurchaseModel& purchase) const override;
  bool ResumeCycle() override;
  void OnFull() override;

  PiggyPopupBase* OpenPopup(bool flyout, bool showNext) override;
};

class EventListItemContentPiggyBank : public EventListItemContentProgressbar {
 public:
  Ref<SceneObject> bankFullGlow;  // optional

  void SetupSlider(std::string_view sliderText, float sliderValue) override;
};
