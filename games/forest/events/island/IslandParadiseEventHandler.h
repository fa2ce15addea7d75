#pragma once
// Island Paradise: mystery chests hold flowers, and more in one chest are worth more points. Those
// of a level count when it is completed, and climb a ladder of coins and acorns.

#include "app/player/EventProgression.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/EventReward.h"
#include "events/frame/listeners/ForestListener.h"

class IslandParadiseEventHandler : public WGEventHandler, public ForestListener {
 public:
  static constexpr std::string_view EVENT_ID = "IslandParadiseSymbol";
  static inline Ref<IslandParadiseEventHandler> Instance;
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }

  struct Econ {
    enum RewardTier { A1, A2, A3, A4, A5, A6, A7, A8, A9, A10, A11 };

    int unlockForestLevel = 3;
    int points1Symbol = 1, points2Symbol = 4, points3Symbol = 10;

    static const std::vector<LDQEventRewardData>& rewards();  // acorns by their "tier"
    static int GetAcornTierReward(int forest, RewardTier tier);
  };
  static Econ ParseEventEcon(const Json& data);
  Econ econ;

  struct IslandParadiseProgress : EventProgression {
    int eventId = 0, eventTimestamp = 0;
    int rewardProgressLevel = 0;  // rewards collected
    int pointsCollected = 0;      // towards the next
    int pointsInLevel = 0;        // found, and counted when the level is complete
    bool hasSeenPopup = false;

    std::string_view Key() const override { return "evt_islandparadise_prg"; }
  };

  // ---- how it stands ----
  static int ForestLevel();
  bool EventUnlocked();
  bool IsCurrentEventInCycle() const { return progress_.eventId == myEvent->id; }
  int ProgressLevel() const { return progress_.rewardProgressLevel; }
  static int GetTotalCollectableRewards() { return static_cast<int>(Econ::rewards().size()); }
  bool HasCollectedAllRewards();

  // ---- the level in play. Its chests open when no word is left, so what they hold is won ----
  int PointsEarnedInLevel() const { return progress_.pointsInLevel; }
  int ProgressLabelPoints = 0;  // those of them that the player has seen
  int GetPointsFromSymbols(int symbolAmount) const;
  void RewardPointsFromSymbols(int symbolAmount);
  void ShowNewSymbolAnimation();
  void OnPointGainComplete();
  void ApplyPointsEarnedInLevel();

  // ---- rewards and windows ----
  bool NeedToShowProgress = false;  // its window next counts up from 0
  void ShowPopup(bool firstTime);
  void ShowRewardCollection();        // and then its window again
  void MarkEventRewarded() override;  // all that are reached
  void TakeStep(int step) override;   // the next one
  void ProcessRewardCollected();
  void UpdateProgressToServer();

  // ---- for the debug page ----
  void HackProgressLevel(int level) { SetProgress(level, PointsCollected()); }
  void HackPointsCollected(int points) { SetProgress(ProgressLevel(), points); }
  void ResetEventProgress() { SetProgress(0, 0); }

  // ---- WGEventHandler ----
  void Init(const EventRecord& record) override;
  WonPrize Owes() override;  // all rewards that are reached
  bool IsEventValid() override { return EventUnlocked(); }
  int UnlockLevel() override;
  bool EventCompleted() override;
  bool ActivelyPlayingGameMode() override;
  bool IsRewardReadyToCollect() override;
  int PointsCollected() override { return progress_.pointsCollected; }
  void SetPointsCollected(int points) override;
  int PointsRequired() override;
  int ProgressDisplayPoints() override { return ProgressLabelPoints; }
  const LDQEventRewardData* GetCurrentReward() override;

  void OnGameSceneInit() override { ProgressLabelPoints = PointsEarnedInLevel(); }
  void OnGameSceneBegan() override { ShowPopup(true); }
  void OnMenuLoaded() override;
  void OnNewForestShown() override { ShowPopup(true); }
  void OnMysteryChestCollected() override { ShowNewSymbolAnimation(); }
  void OnLevelComplete(int) override { ApplyPointsEarnedInLevel(); }
  void OnMainMenuButtonPressed(bool) override {
    if (!EventCompleted()) ShowPopup(false);
  }
  void OnGameButtonPressed(bool) override { ShowPopup(false); }

  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return ToText(ProgressLabelPoints); }
  std::optional<EventProgress> GetProgressBar() override;
  bool ShowEventUI(LayoutType layout, DisplayContext context) override;
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton,
                                                WGEventButtonV2* eventProgressUI,
                                                WGLevelClearPopup* popup) override;
  void AppendLevelCompleteData(Json& properties) override;

 private:
  void SetupEvent();
  void TakeServerProgress();
  static LDQEventRewardData RewardAt(int level);
  void SetProgress(int rewards, int points);  // saves, shows and uploads
  void OfferReward(bool overWindows, Action onClose);

  IslandParadiseProgress progress_;
  LDQEventRewardData reward_;
  Ref<SceneObject> offer_;  // two windows for one reward would pay it twice
};
