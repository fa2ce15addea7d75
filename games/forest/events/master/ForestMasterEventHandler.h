#pragma once
// Forest Master: while it runs, each completed forest pays coins and acorns on top of its chest.
// The prize is the player's as soon as the last tree stands. It is offered after that chest, and
// again after a kill until it is collected.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/listeners/ForestListener.h"
#include "events/points/tables/RestaurantMasterEconDataHelper.h"

struct ForestMasterEcon {
  explicit ForestMasterEcon(const Json& eventData = {});
  const RewardList* GetRewardsList(int playerLevel) const { return rewardData.Find(playerLevel); }

  RestaurantMasterRewardData rewardData;
  int unlockPlayerLevel = 2;  // a forest; -1: never
};

struct ForestMasterProgress : EventProgression {
  static constexpr std::string_view PREF_KEY_FORMAS_PROG = "evt_formas_prg";

  int eventId = 0, eventTimestamp = 0;
  bool hasSeenPopup = false;
  int unpaidForest = 0;  // completed, and its prize not collected yet

  std::string_view Key() const override { return PREF_KEY_FORMAS_PROG; }
  Json Encode(TemplateModel destination = TemplateModel::Server) const override;
};

class ForestMasterEventHandler : public WGEventHandler, public ForestListener {
 public:
  static constexpr std::string_view FOREST_MASTER_EVENT_ID = "ForestMaster";
  static constexpr std::string_view EVENT_TRACKING_ID = "Forest Master";
  static constexpr std::string_view REWARD_SOURCE = "Forest Master Reward";
  static inline Ref<ForestMasterEventHandler> Instance;
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }
  static std::string GetPlatformId() { return "a"; }

  ForestMasterEcon econ;
  ForestMasterProgress progressData;
  bool IsRewardAvailable = false;  // until its window opens

  static int PlayerLevel();  // the forest
  bool IsCurrentEventInCycle() const { return progressData.eventId == myEvent->id; }

  // Of the forest in hand, or else of the one just completed.
  Decimal GetCoinReward(bool showCurrentLevel) const;
  int GetAcornReward(bool showCurrentLevel) const;
  std::vector<EventReward> Prize() const;  // of the one just completed
  bool HasPaidForest() const;              // for that one

  void ShowPopup(bool firstTime);
  SceneObject* ShowRewardCollection();  // its window, or none

  void PreInit(const EventRecord& record) override { econ = ForestMasterEcon(record->eventData); }
  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord&) override { SetupEvent(); }
  WonPrize Owes() override;
  bool IsEventValid() override;
  int UnlockLevel() override;
  bool EventCompleted() override;
  bool ActivelyPlayingGameMode() override { return IsCurrentEventInCycle() && !EventCompleted(); }
  void MarkEventRewarded() override;

  void OnMenuLoaded() override;
  void OnForestComplete(int levelsProgressed) override;
  void OnNewForestShown() override { ShowPopup(true); }
  void OnForestUpdated() override;
  void OnMainMenuButtonPressed(bool) override {
    if (!EventCompleted()) ShowPopup(false);
  }
  void OnGameButtonPressed(bool) override { ShowPopup(false); }

  std::string GetMainMenuButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  std::string GetHackPanelEventData() override;
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton, WGEventButtonV2*,
                                                WGLevelClearPopup*) override;

 private:
  void SetupEvent();
  int PrizeForest(bool current) const;
  void OwePrize(int forest);
  void OfferUnpaidPrize();

  bool isEventInitialized = false;
  Ref<SceneObject> offer_;
};
