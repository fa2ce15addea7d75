#pragma once
// Raid Madness: every raid earns points, perfect or not. In a word level they are shown after the
// chest that held the raid, and count when the level is completed.

#include "events/points/madness/MadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEcon.h"

struct RaidMadnessProgress : MadnessProgress {
  RaidMadnessProgress() : MadnessProgress("evt_raidmad_prg") {}
};

class RaidMadnessEventHandler : public MadnessEventHandler {
 public:
  static constexpr std::string_view RAID_MADNESS_EVENT_ID = "RaidMadness";
  static constexpr std::string_view EVENT_TRACKING_ID = "Raid Madness";
  static inline Ref<RaidMadnessEventHandler> Instance;
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }

  RaidMadnessEcon econ;
  RaidMadnessProgress progressData;
  RaidMadnessEcon& Econ() override { return econ; }
  RaidMadnessProgress& ProgressData() override { return progressData; }

  int EventButtonDisplayPoints = 0;  // follows PointsCollected once the points have flown there
  // Nothing calls this yet.
  int PointsCollectedForCurrentLevel() { return PointsCollectedInLevel(); }

  virtual void OnRaidCompleted(bool isRaidPerfect);
  virtual SceneObject* ShowRewardCollection();  // its window; none while suppressed
  void OnCurrentRewardCollected() override;

  void Init(const EventRecord& record) override;
  void Dispose() override;
  void OnGameSceneInit() override { shownInLevel_ = PointsCollectedInLevel(); }
  void OnMysteryChestCollected() override;
  void OnLevelComplete(int levelsProgressed) override;
  int PointsToCome() override { return PointsCollectedInLevel(); }
  void CountPointsToCome() override;
  int ProgressDisplayPoints() override { return shownInLevel_; }
  std::string GetEventDisplayName() override;
  std::string GetMainMenuButtonText() override;
  bool ShowEventUI(LayoutType layout, DisplayContext context) override;
  void AppendLevelCompleteData(Json& properties) override;

  // ---- on the card of a completed level ----
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton,
                                                WGEventButtonV2* eventProgressUI,
                                                WGLevelClearPopup* popup) override;
  Routine DoRewardSequence(Ref<WGEventButtonV2> eventButton, Ref<WGEventButtonV2> eventProgressUI,
                           Ref<SceneObject> popup);

 protected:
  void ForgetProgress() override;
  void OpenPopup() override;

 private:
  Routine FlyPoints(Ref<WGEventButtonV2> button, Ref<WGEventButtonV2> entry);
  Routine HandOutRewards(Ref<WGEventButtonV2> button, Ref<WGEventButtonV2> entry,
                         Ref<SceneObject> card);

  int shownInLevel_ = 0;
};
