#pragma once
// The way to the raid and the attack screen, in a scene that lies above the level. Whoever asked
// goes on when SceneDictator tells that SceneType::RaidAttack is unloaded; that also follows when a
// screen cannot be made.

#include "features/raids/RaidAttackHost.h"

namespace Groveline {

class RaidAttackScreenTransition;

class RaidAttackScreenUI : public RaidAttackHost {
 public:
  Ref<RaidAttackScreenTransition> screenTransition;

  static bool ShowRaidScreen();  // these answer like ShowScreen
  static bool ShowAttackScreen();

 protected:
  void Announce(RaidAttackActionType type, MakeScreen make) override;
  void Change(Action unseen, Action then) override;
  bool AreCurtainsMoving() const override;
};

}  // namespace Groveline
