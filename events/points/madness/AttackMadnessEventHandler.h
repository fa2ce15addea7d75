#pragma once
// Attack Madness: every attack earns points, whether it hits or is blocked. They count at once; in
// a word level they are shown after the chest that held the attack, and again at the level's end.

#include "events/points/madness/AttackMadnessEcon.h"
#include "events/points/madness/MadnessEventHandler.h"

struct AttackMadnessProgress : MadnessProgress {
  AttackMadnessProgress() : MadnessProgress("evt_atkmad_prg") {}
};

class AttackMadnessEventHandler : public MadnessEventHandler {
 public:
  static constexpr std::string_view ATTACK_MADNESS_EVENT_ID = "AttackMadness";
  static constexpr std::string_view EVENT_TRACKING_ID = "Attack Madness";
  static inline Ref<AttackMadnessEventHandler> Instance;
  static bool IsEventActive() { return Instance && Instance->ActivelyPlayingGameMode(); }

  AttackMadnessEcon econ;
  AttackMadnessProgress progressData;
  AttackMadnessEcon& Econ() override { return econ; }
  AttackMadnessProgress& ProgressData() override { return progressData; }

  virtual void ShowRewardCollection(Action onCollectionClose);
  virtual void OnAttackCompleted(bool success);
  // Shows points that are counted already; with `ptsMaxLimit` of them the reward follows.
  virtual void UpdatePointsFlow(int ptsToAdd, int ptsMaxLimit, bool onlyAnimateProgressBar);
  void ShowNewSymbolAnimation();

  void Init(const EventRecord& record) override;
  void Dispose() override;
  void OnMysteryChestCollected() override;
  int ProgressDisplayPoints() override { return PointsCollectedInLevel(); }
  std::string GetEventDisplayName() override;
  std::string GetMainMenuButtonText() override;
  bool ShowEventUI(LayoutType layout, DisplayContext context) override;
  void AppendLevelCompleteData(Json& properties) override;

 protected:
  void ForgetProgress() override;
  void OpenPopup() override;
};
