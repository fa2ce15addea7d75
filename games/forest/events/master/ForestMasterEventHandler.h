/*
 * Declares the saved progress of the event and the handler that works on it. The base class
 * reaches that progress through Record and UnpaidRow, so the debt is kept in one place. Whether
 * the event is in play depends on the saved event id, the expiry and level rules in
 * EventCompleted, and a debt that is not on offer yet.
 */
#pragma once
// Forest Master: each completed forest pays coins and acorns on top of its chest. They are offered
// after that chest, and again after a kill until they are collected.

#include "events/points/master/MasterEventHandler.h"

using ForestMasterEcon = MasterEcon;

struct ForestMasterProgress : EventProgression {
  static constexpr std::string_view PREF_KEY_FORMAS_PROG = "evt_formas_prg";

  int eventId = 0, eventTimestamp = 0;
  bool hasSeenPopup = false;
  // Zero means that nothing is owed, and Encode then drops the field.
  int unpaidForest = 0;  // completed, and its prize not collected yet

  std::string_view Key() const override { return PREF_KEY_FORMAS_PROG; }
  Json Encode(TemplateModel destination = TemplateModel::Server) const override;
};

class ForestMasterEventHandler : public MasterEventHandler {
 public:
  static constexpr std::string_view FOREST_MASTER_EVENT_ID = "ForestMaster";
  static constexpr std::string_view EVENT_TRACKING_ID = "Forest Master";
  static constexpr std::string_view REWARD_SOURCE = "Forest Master Reward";
  static inline Ref<ForestMasterEventHandler> Instance;
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }
  static std::string GetPlatformId() { return "a"; }

  ForestMasterEventHandler() : MasterEventHandler("forest master", "evt_formas_last_forest") {}

  ForestMasterProgress progressData;

  // Progress saved under another event id does not count for the current one. Needs myEvent to be
  // set.
  bool IsCurrentEventInCycle() const { return progressData.eventId == myEvent->id; }
  // False while the prize's window is open, although the debt still stands; this also lets
  // EventCompleted turn true at the highest level.
  bool IsRewardAvailable() const { return progressData.unpaidForest > 0 && !offer_; }
  int GetAcornReward(bool showCurrentLevel);
  // False as long as any debt is open.
  bool HasPaidForest();                  // for the one just completed
  const std::string& CompletedForest();  // its name

  void ShowPopup(bool firstTime);
  void ShowRewardCollection();

  bool EventCompleted() override;
  bool ActivelyPlayingGameMode() override { return IsCurrentEventInCycle() && !EventCompleted(); }

  void OnMenuLoaded() override;
  void OnForestComplete(int levelsProgressed) override;
  void OnNewForestShown() override { ShowPopup(true); }
  void OnForestUpdated() override;
  void OnMainMenuButtonPressed(bool) override {
    // A finished event no longer opens from the main menu, whereas the button in the game leaves
    // the decision to ShowPopup.
    if (!EventCompleted()) ShowPopup(false);
  }
  void OnGameButtonPressed(bool) override { ShowPopup(false); }

  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  std::string GetHackPanelEventData() override;
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton, WGEventButtonV2*,
                                                WGLevelClearPopup*) override;

 protected:
  EventProgression& Record() override { return progressData; }
  // Handed out by reference, so the base class can write the debt straight into the saved
  // progress.
  int& UnpaidRow() override { return progressData.unpaidForest; }
  WonPrize Prize() override;
  void OfferPrize() override;

 private:
  // The prize window on show, or null. It is not saved, so after a restart an unpaid forest is
  // available again.
  Ref<SceneObject> offer_;
};
