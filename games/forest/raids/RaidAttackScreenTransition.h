#pragma once
// The two curtains of leaves behind which raid and attack screens come, change and go. While any of
// them shows, nothing below can be touched; a touch brings them to where they are going.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "features/raids/RaidAttackNotifyController.h"

namespace Groveline {

class RaidAttackScreenTransition : public KestrelSingleton<RaidAttackScreenTransition> {
 public:
  Ref<SceneObject> root, leftCurtain, rightCurtain;
  Ref<Image> sceneIcon;
  Ref<Label> sceneText;
  SpriteRef spriteIconRaid, spriteIconAttack;

  void ExtendCurtains(RaidAttackActionType type, Action onComplete);
  void WithdrawCurtains(float delay, Action onComplete = {});
  bool IsShowing() const { return root->active(); }

 private:
  Tween moving_;
};

}  // namespace Groveline
