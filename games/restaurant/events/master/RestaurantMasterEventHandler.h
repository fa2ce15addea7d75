/*
 * Fits the shared master event to restaurant levels by giving the base its record, its unpaid row
 * and the row in hand. Whether the event is active is worked out from expiry and completion at
 * each call, not stored.
 */
#pragma once
// Restaurant Master: each completed restaurant pays coins and spins, by the level that it leads to.
// They are offered on that level.

#include "events/points/master/MasterEventHandler.h"

class RestaurantMasterPopup;

using RestaurantMasterEcon = MasterEcon;

// The DESCRIBE block in the .cpp lists these fields by name, so a rename has to be made in both
// places.
struct RestaurantMasterProgress : EventProgression {
  int eventId = 0;
  int eventTimestamp = 0;
  int unpaidLevel = 0;  // whose prize waits; 0: none

  std::string_view Key() const override { return "evt_resmas_prg"; }
};

class RestaurantMasterEventHandler : public MasterEventHandler {
 public:
  static constexpr std::string_view RESTAURANT_MASTER_EVENT_ID = "RestaurantMaster";
  static constexpr std::string_view EVENT_TRACKING_ID = "Restaurant Master";
  static inline Ref<RestaurantMasterEventHandler> Instance;
  // Instance can be empty, so it is tested before use.
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }

  RestaurantMasterEventHandler()
      : MasterEventHandler("restaurant master", "evt_resmas_last_level") {}

  RestaurantMasterProgress progressData;

  int GetSpinReward(bool showNextLevel);
  void ShowRewardCollection();
  bool PayReward();  // false when none waits

  bool EventCompleted() override;
  bool IsEventHidden() override { return IsEventExpired(); }
  bool ActivelyPlayingGameMode() override { return !IsEventExpired() && !EventCompleted(); }
  bool IsRewardReadyToCollect() override { return IsPrizeReady(); }
  void OnForestUpdated() override;
  void OnLevelComplete(int levelsProgressed) override;
  // A prize left over from before is offered as soon as the scene begins.
  void OnGameSceneBegan() override { ShowRewardCollection(); }
  void OnMainMenuButtonPressed(bool connected) override;
  void OnGameButtonPressed(bool connected) override;
  void LoadEventListItemContent(MoldkitsFromFolder&) override {}
  std::string GetHackPanelEventData() override;

 protected:
  EventProgression& Record() override { return progressData; }
  // Returned by reference, so that the base can write the debt straight into the record.
  int& UnpaidRow() override { return progressData.unpaidLevel; }
  // Rows go by the level that a restaurant leads to: at player level 6 the row in hand is 7.
  int RowInHand() override { return PlayerLevel() + 1; }
  WonPrize Prize() override;
  void OfferPrize() override { ShowRewardCollection(); }

 private:
  // The window opened last for a prize; while it is set no second one opens.
  Ref<RestaurantMasterPopup> offer_;
};
