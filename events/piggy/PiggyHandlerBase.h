#pragma once
// What both piggy banks share. A cycle begins when a piggy is offered to a player who has not
// bought for a while, and ends when it is bought or has expired; then the feature rests. Golden
// currency that is earned meanwhile waits as pending, until a window shows it falling in.

#include "events/frame/offer/OfferHandler.h"

class PiggyPopupBase;

// Where one kind of piggy keeps its state. Usable without a handler.
struct PiggyKeys {
  std::string_view cycle, nextReceive, lastProgress;

  DateTime NextReceive(int cooldownDays) const;
  void SetNextReceive(DateTime time) const;
  std::string NextReceiveText() const;
  // `cooldownDays` count where the cycle has gone, which knows its own. False when it was a piggy
  // of an earlier run: today's stays.
  bool CloseBought(int cooldownDays, const PurchaseModel& purchase) const;
};

class PiggyHandlerBase : public OfferHandler {
 public:
  int GoldCurrencyGained = 0, GoldCurrencyPending = 0;
  int GoldCurrencyGainedOld = 0;  // as the player saw it last
  int goldCurrencyTarget = -1;
  std::string PackageID;
  DateTime bundleExpireTime = DateTime::Latest();
  DateTime promptCooldownTime;  // no window offers the full piggy unasked before
  bool isTriggered = false;     // the piggy is chosen
  bool isNew = false;           // its introduction waits for its turn
  bool EventEnded = false;      // for this run of the game

  int lapseDurationDays = 14, promptCooldownSeconds = 120, featureCooldownDays;

  bool HasExpired();  // and if so, ends it
  virtual void End();
  bool IsToBeIntroduced() { return isNew && !full() && IsRunning(); }
  void ShowPreviewPopup(bool flyout);
  void SetIntroduced();
  void SetPromptCooldownTime();  // once the full piggy is in sight, not while its window waits
  void ResetGoldGainedOld() { GoldCurrencyGainedOld = GoldCurrencyGained; }

  void Init(const EventRecord& record) override;
  bool IsEventValid() override { return dataReadable_ && OfferHandler::IsEventValid(); }
  void OnEventEnded() override { EventEnded = true; }
  bool IsEventHidden() override { return !isTriggered; }
  bool EventCompleted() override { return HasExpired() || EventEnded; }
  bool IsRewardReadyToCollect() override { return full(); }
  ProgressStamp LastProgress() override { return {keys_.lastProgress}; }
  std::string GetEventDisplayName() override;
  bool SupportsGoldenApples() override { return true; }
  void OnAppleAwarded(int appleAwarded) override;
  void OnGameSceneBegan() override;
  void OnLevelComplete(int levelsProgressed) override;
  float SecondsBeforeLevelCard() override;
  void OfferInLobby();  // the full piggy
  void OnDailyChallengeRewardGranted() override { OfferInterstitial(); }
  void OnBonusGameGoldCurrencyRewardGranted() override { OfferInterstitial(); }
  void OnMainMenuButtonPressed(bool connected) override;
  void OnGameButtonPressed(bool connected) override;

  // ---- for the debug pages ----
  void HackReInit();
  void HackResetProgress();
  void HackSetBundleReady();
  void HackResetPromptCooldown();
  void HackSetExpire1Minute();

 protected:
  static constexpr float kAfterLevel = 1.5f;  // seconds

  PiggyHandlerBase(const PiggyKeys& keys, int cooldownDays)
      : featureCooldownDays(cooldownDays), keys_(keys) {}

  virtual bool ParseEventData(const Json& data) = 0;  // false when they are broken
  virtual bool HasLapsedPurchase() const = 0;
  virtual bool DetermineBundle() = 0;  // false when there is no piggy for this player now
  virtual bool ResumeCycle() = 0;      // with what was kept of it; false when that is damaged
  virtual void OnFull() {}

  virtual PiggyPopupBase* OpenPopup(bool flyout, bool showNext) = 0;

  bool full() const { return isTriggered && GoldCurrencyGained >= goldCurrencyTarget; }
  void SetExpireTime(DateTime time);
  void SetAlmostFull();
  void OfferInterstitial();
  void OfferAfterLevel(bool flyout);

 private:
  bool IsRunning();
  bool BeginCycle();
  bool LoadData();
  void SaveData() const;
  void ResetSaveData() const;
  void Empty() { GoldCurrencyGained = GoldCurrencyGainedOld = GoldCurrencyPending = 0; }
  void AddGoldGained();
  bool CanShowInterstitialPopup();
  bool CanShowReadyPopup();
  void ShowInterstitialPopup(bool flyout);
  void ShowPopup(bool flyout);  // as the piggy stands
  void Collect(bool flyout);
  void OnButtonPressed(TrackerPurchasePoints point);

  const PiggyKeys& keys_;
  bool dataReadable_ = true;
};
