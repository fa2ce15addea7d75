#pragma once
// The curtain of raids and attacks: dusk falls over the slot, the symbol that won grows out of it,
// and a widening ring opens on the rival's restaurant. Every curtain reaches its last action.

#include "app/KestrelSingleton.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"

namespace Larderlux {

class LDQRaidAttackScreenTransition : public KestrelSingleton<LDQRaidAttackScreenTransition> {
 public:
  Ref<FadeGroup> attackSceneIcon, raidSceneIcon, bgLightIcon;
  Ref<FadeGroup> blackBGIcon;  // takes all taps while it is active
  std::vector<Ref<SceneObject>> attackLightnings;
  Ref<FadeGroup> OpponentAvatarBg;
  Ref<SceneObject> OpponentAvatarPos;
  Ref<Image> OpponentAvatarImage;
  Ref<SceneObject> OpponentAvatarMask;  // the centre of the reveal
  SpriteRef spriteIconAttack_mask, spriteIconRaid_mask;
  Ref<SceneObject> reveal_inside, reveal_outside;  // a disc that covers, the rim of a hole in it
  Ref<Image> reveal_inside_image, reveal_outside_image;
  Ref<SceneObject> reveal_cover;  // a ring around that hole, thicker than any screen

  // Only a curtain without a symbol has a middle, at which the screen is black.
  void ExtendCurtains(RaidAttackActionType type, Action onComplete, Action onMiddle = {});
  void WithdrawCurtains(float delay, bool reveal, Action onComplete = {});
  bool IsShowing() const;
  void SetIcon(RaidAttackActionType type);
  void ShowReavelAnimation(Action onMiddle = {});
  void MoveOpponentAvatarPosTo(const SceneObject* target);

 private:
  Routine StrikeLightnings();
  void ShowOpponentAvatar();
  Routine Reveal(Action onMiddle);

  RaidAttackActionType currentAttackRaidSceneType = RaidAttackActionType::None;
  Ref<SceneObject> sceneIcon;
};

}  // namespace Larderlux
