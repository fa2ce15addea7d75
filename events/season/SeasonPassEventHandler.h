#pragma once
// A season: a ladder of 30 tiers, climbed by finishing levels. Each tier has a reward for everybody
// and a second one for those who buy the plus pass, which also makes hints cheaper. The server
// keeps a copy of the progress for other devices and new installations.

#include "economy/purchases/Checkout.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/season/SeasonPassEcon.h"
#include "events/season/SeasonPassProgression.h"

// One row of the ladder, as it stands for the player.
struct TierData {
  int tierIndex = 0;
  SeasonPassEcon::Tier tier;
  bool lvlUnlocked = false, currentTier = false;
  bool passActive = false;
  bool freeCollected = false, passCollected = false;
};

class SeasonPassEventHandler : public WGEventHandler {
 public:
  static constexpr std::string_view EVENT_ID = "SeasonPass";
  static constexpr std::string_view EVENT_TRACKING_ID = "Season Event";
  static constexpr std::string_view EVENT_TRACKING_SUBSOURCE_TIER = "Season Event Reward Tier ";
  static constexpr std::string_view SEASON_PLUAS_PASS_ID = "id_season_plus_pass";
  using Awards = std::vector<std::pair<SeasonItem, Decimal>>;

  static inline Ref<SeasonPassEventHandler> Instance;
  static bool IsPlaying();
  static bool IsPlusPassActive();
  static int PassHintDiscount();  // both 0 without the pass
  static int PassPickHintDiscount();

  SeasonPassEcon econ;
  SeasonPassProgression progression;
  std::string uniqueSeasonName() const;
  SpriteRef Picture(std::string_view name) const;  // "emblem" or "head", of this season

  // ---- the ladder ----
  int CurrentUnlockedTier();
  int LevelsForTier(int tier) const { return econ.LevelsForTier(tier); }
  int TotalLevelsForTier(int tier) const { return econ.TotalLevelsForTier(tier); }
  int CurrentTierProgression();  // levels done towards the next tier
  int NextTierTarget() const { return LevelsForTier(progression.currentTier + 1); }
  EventProgress TowardsNextTier();
  TierData GetTierData(int tierIndex) const;

  // ---- rewards ----
  // Pays and saves. What was given, in order; nothing for a reward that is not to be had.
  Awards ClaimAward(int tierIndex, bool isPass);
  const PetCardRewards::Cards& GetRewardedPetCards() const { return petCardAwards; }  // with it
  std::string GetChestContent(int itemAward) const;

  // ---- the plus pass ----
  std::string GetPlusPackagePrice() const;
  // `then` hears every outcome, also those that never reach the store; nothing is shown.
  void PurchasePlusPassPackage(Object* asker, Checkout::Then then = {});
  Event<bool> OnPurchaseAttempt;
  void TakePass();  // it is paid
  void UpdateHintDiscounts() const;

  void UpdateProgressToServer();
  void Hack_ResetProgress();

  void Init(const EventRecord& record) override;
  void MarkEventRewarded() override;  // all that is reached
  void TakeStep(int step) override { progression.Collect(step / 2, step % 2 == 1); }
  WonPrize Owes() override;  // every claim that is open
  void OnEventEnded() override;
  void UpdateProgress() override;
  bool EventCompleted() override;
  bool IsEventHidden() override;

  bool OverrideEventButton() override { return true; }
  void OnMainMenuButtonPressed(bool connected) override;
  std::string GetEventDisplayName() override { return uniqueSeasonName(); }
  SpriteRef GetEventIcon() override { return Picture("emblem"); }
  std::string GetEventColor() override { return _color; }
  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override { return TiersReached(); }
  std::string GetGameButtonText() override { return TowardsNextTier().text; }

  void OnLevelComplete(int levelsProgressed) override;
  void AppendLevelCompleteData(Json& data) override;
  void OnPurchaseCompleted(const PurchaseModel& purchase) override;
  void OnPurchaseFailure(const PurchaseModel& purchase) override;
  std::string GetHackPanelEventData() override;

 private:
  void ReadServerProgress();
  void WatchPassEnd();
  int SeasonLevels();
  EventProgress TiersReached() const;
  Json ProgressForServer() const;
  static int StepOf(int tier, bool isPass) { return 2 * tier + isPass; }
  // A chest as what lies in it.
  std::vector<std::pair<SeasonItem, int>> RewardsOf(const TierData& row, bool isPass) const;
  void RewardPlayer(SeasonItem item, int amount, int tierIndex);
  void RewardPetCards(int amount, std::string_view subSource);

  std::string _uniqueSeasonName, _color;
  Awards claimedAwards;
  PetCardRewards::Cards petCardAwards;
};
