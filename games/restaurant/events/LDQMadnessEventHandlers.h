#pragma once
// Attack Madness and Raid Madness at the slot machine: a deed counts at once, times the bet. A
// player who earns faster than the event expects meets that deed half as often.

#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"
#include "games/restaurant/events/SlotPointFlow.h"

namespace Larderlux {

class LDQAttackMadnessEventHandler : public AtSlotMachine<AttackMadnessEventHandler> {
 public:
  void OnCreated() override;
  void OnSpinStarted() override;
  void OnAttackCompleted(bool isSuccess) override;
  void UpdatePointsFlow(int ptsToAdd, int ptsMaxLimit, bool onlyAnimateProgressBar) override;
  void ShowRewardCollection(Action onCollectionClose) override;
};

class LDQRaidMadnessEventHandler : public AtSlotMachine<RaidMadnessEventHandler> {
 public:
  void OnCreated() override;
  void OnSpinStarted() override;
  void OnRaidCompleted(bool isRaidPerfect) override;
  void OnLevelComplete(int levelsProgressed) override;
  SceneObject* ShowRewardCollection() override;
};

}  // namespace Larderlux
