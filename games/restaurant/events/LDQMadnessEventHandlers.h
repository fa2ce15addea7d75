#pragma once
// Attack Madness and Raid Madness at the slot machine: a deed counts at once, times the bet. A
// player who earns faster than the event expects meets that deed half as often.

#include "events/frame/listeners/SlotListener.h"
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"

namespace Larderlux {

class SlotPointFlow;

class LDQAttackMadnessEventHandler : public AttackMadnessEventHandler, public SlotListener {
 public:
  void OnCreated() override;
  void Dispose() override;
  void OnSpinStarted() override;
  void OnAllReelsStopped() override;
  int PointsToCome() override;
  void CountPointsToCome() override;
  void OnAttackCompleted(bool isSuccess) override;
  void UpdatePointsFlow(int ptsToAdd, int ptsMaxLimit, bool onlyAnimateProgressBar) override;
  void ShowRewardCollection(Action onCollectionClose) override;

 private:
  Ref<SlotPointFlow> flow_;
};

class LDQRaidMadnessEventHandler : public RaidMadnessEventHandler, public SlotListener {
 public:
  void OnCreated() override;
  void Dispose() override;
  void OnSpinStarted() override;
  void OnAllReelsStopped() override;
  int PointsToCome() override;
  void CountPointsToCome() override;
  void OnRaidCompleted(bool isRaidPerfect) override;
  void OnLevelComplete(int levelsProgressed) override;
  SceneObject* ShowRewardCollection() override;

 private:
  Ref<SlotPointFlow> flow_;
};

}  // namespace Larderlux
