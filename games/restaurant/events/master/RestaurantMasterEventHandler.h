#pragma once
// Restaurant Master: while it runs, each completed restaurant pays coins and spins, by the level
// that it leads to. The prize is noted when the last object stands, and so outlasts a kill and the
// event itself; it is offered on that level.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/ForestListener.h"
#include "events/points/tables/RestaurantMasterEconDataHelper.h"

class RestaurantMasterPopup;

struct RestaurantMasterEcon {
  RestaurantMasterRewardData rewardData;
  int unlockPlayerLevel = 2;

  static RestaurantMasterEcon Of(const GameEventV2& event);
  const RewardList* GetRewardsList(int playerLevel) const { return rewardData.Find(playerLevel); }
};

struct RestaurantMasterProgress : EventProgression {
  int eventId = 0;
  int eventTimestamp = 0;
  int unpaidLevel = 0;  // whose prize waits; 0: none

  std::string_view Key() const override { return "evt_resmas_prg"; }
};

class RestaurantMasterEventHandler : public WGEventHandler, public ForestListener {
 public:
  static constexpr std::string_view RESTAURANT_MASTER_EVENT_ID = "RestaurantMaster";
  static constexpr std::string_view EVENT_TRACKING_ID = "Restaurant Master";
  static inline Ref<RestaurantMasterEventHandler> Instance;
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }

  RestaurantMasterEcon econ;
  RestaurantMasterProgress progressData;

  Decimal GetCoinReward(bool showNextLevel) const;
  int GetSpinReward(bool showNextLevel) const;
  void ShowRewardCollection();
  bool PayReward();  // false when none waits

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { SetupEvent(); }
  WonPrize Owes() override;
  void MarkEventRewarded() override;
  bool IsEventValid() override;
  int UnlockLevel() override;
  bool EventCompleted() override;
  bool IsEventHidden() override { return IsEventExpired(); }
  bool ActivelyPlayingGameMode() override { return !IsEventExpired() && !EventCompleted(); }
  bool IsRewardReadyToCollect() override;
  void OnForestUpdated() override;
  void OnLevelComplete(int levelsProgressed) override;
  void OnGameSceneBegan() override { ShowRewardCollection(); }
  void OnMainMenuButtonPressed(bool connected) override;
  void OnGameButtonPressed(bool connected) override;
  void LoadEventListItemContent(MoldkitsFromFolder&) override {}
  std::string GetHackPanelEventData() override;

 private:
  void SetupEvent();
  int PrizeLevel(bool next) const;
  void OwePrize(int level);

  Ref<RestaurantMasterPopup> offer_;
};
