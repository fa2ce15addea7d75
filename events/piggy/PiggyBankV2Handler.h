#pragma once
// The tiered piggy bank: it begins with coins in it, each piece of golden currency adds one, and it
// can be bought at any time for what it holds. What the player usually spends chooses the tier; one
// that was not bought comes back a tier lower.

#include "events/frame/list/EventListItemContent.h"
#include "events/piggy/PiggyHandlerBase.h"

struct PiggyBankV2Econ {
  static constexpr int kTiers = 6;
  static constexpr int playerSpendLow = 399, playerSpendMid = 899, playerSpendHigh = 1499;  // cents
  static constexpr int minDowngradeTier = 1;

  static constexpr std::string_view PackageTierIDs[kTiers] = {
      "id_piggy_bank_tier0", "id_piggy_bank_tier1", "id_piggy_bank_tier2",
      "id_piggy_bank_tier3", "id_piggy_bank_tier4", "id_piggy_bank_tier5"};
  static constexpr int PackagePrices[kTiers] = {99, 299, 499, 999, 1999, 2499};  // as listed
  static constexpr int GoldCurrencyNeeded[kTiers] = {285, 861, 1437, 2877, 5757, 7197};
  static constexpr int MinBankFund[kTiers] = {190, 574, 958, 1918, 3838, 4798};
  static constexpr int MaxBankFund[kTiers] = {475, 1435, 2395, 4795, 9595, 11995};
};

class PiggyBankV2Handler : public PiggyHandlerBase {
 public:
  static inline Ref<PiggyBankV2Handler> Instance;
  static bool& hackIgnoreLastPurchase;

  PiggyBankV2Handler();

  int packageTier = 0;
  Decimal initialBankAmount, BankAmountMax;
  Decimal BankAmountCurrent() const { return initialBankAmount + GoldCurrencyGained; }
  Decimal BankAmountOld() const { return initialBankAmount + GoldCurrencyGainedOld; }
  bool BankFull() const { return full(); }
  TimeSpan GetTimeRemaining();

  int longTermNonPayer = 30, eventDurationDays = 14;  // from the event's data

  bool IsEventHidden() override { return !isTriggered || HasExpired(); }
  bool OverrideEventButton() override { return true; }
  DateTime GetTimeEnd() override { return bundleExpireTime; }
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return GetEventDisplayName(); }
  std::string GetCustomizedEventListItemTimerText() override;
  std::optional<EventProgress> GetProgressBar() override;
  std::optional<EventProgress> GetRowBar() override;
  void OnDailyChallengeLevelComplete() override;
  void AppendLevelCompleteData(Json& facts) override;

  // ---- for the debug pages ----
  void HackSetBankAlmostFull() { SetAlmostFull(); }
  static void HackResetFeatureCooldown();
  static void HackIgnoreLastPurchaseDate() { hackIgnoreLastPurchase = !hackIgnoreLastPurchase; }
  static std::string HackNextAvailableDate();
  DateTime HackLongTimePurchaseDate() const;
  const std::string& HackLastPackageLogic() const { return lastPackageLogic; }

  // ---- for its claim to a purchase ----
  static bool RebuildPurchase(PurchaseModel& purchase);
  static void OnBought(const PurchaseModel& purchase);

 private:
  bool ParseEventData(const Json& data) override;
  bool HasLapsedPurchase() const override;
  bool DetermineBundle() override;
  int ChooseTier();
  void SetTier(int tier);
  void AddGoods(PurchaseModel& purchase) const override;
  bool ResumeCycle() override;

  PiggyPopupBase* OpenPopup(bool flyout, bool showNext) override;

  std::string lastPackageLogic = "undetermined";
};

// The coins in the piggy, without a bar.
class EventListItemContentPiggyBankV2 : public EventListItemContentProgressbar {
 public:
  Ref<SceneObject> maxLabel;

  void SetupSlider(std::string_view sliderText, float sliderValue) override;
};
