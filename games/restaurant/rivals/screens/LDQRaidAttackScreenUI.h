#pragma once
// The way to the raid and the attack screen, in a scene that lies above the slot. When the last
// screen is left, the spin goes on.

#include "features/raids/RaidAttackHost.h"

namespace Larderlux {

class LDQRaidAttackScreenTransition;

class LDQRaidAttackScreenUI : public RaidAttackHost {
 public:
  Ref<LDQRaidAttackScreenTransition> screenTransition;

  static bool ShowRaidScreen();  // these answer like ShowScreen
  static bool ShowAttackScreen();

 protected:
  void Announce(RaidAttackActionType type, MakeScreen make) override;
  void Change(Action unseen, Action then) override;
  bool AreCurtainsMoving() const override;
  void DropScreen() override;
  void Exit() override;

 private:
  void OpenRaid(MakeScreen make);
  void OpenAttack(MakeScreen make);
  void DelayPlayAttackBGM();
  void DelayPlayRaidBGM();
};

}  // namespace Larderlux
