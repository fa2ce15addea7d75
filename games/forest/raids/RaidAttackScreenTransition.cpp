/*
 * Hides a change of screens behind two curtains that slide in from the sides, then slides them
 * apart again. Both directions build a Sequence, keep it in moving_ and start EndAtTouch on it, so
 * that a touch jumps to the end. The root is active from the start of closing to the end of
 * opening, which is what IsShowing reports.
 */
#include "games/forest/raids/RaidAttackScreenTransition.h"

#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "ui/audio/Play.h"

namespace Groveline {

DESCRIBE(RaidAttackScreenTransition, Component) {
  REQUIRED(root, leftCurtain, rightCurtain, sceneIcon, sceneText);
  FIELDS(spriteIconRaid, spriteIconAttack);
}

// An open curtain's distance from the middle: the left one starts at -1500, the right one at 1500,
// and both close at 0.
static constexpr float kOpen = 1500;

static Routine EndAtTouch(Tween moving) {
  co_await SecondsOrTouch(moving.duration());
  moving.Complete();
}

void RaidAttackScreenTransition::ExtendCurtains(RaidAttackActionType type, Action onComplete) {
  const bool titled = type != RaidAttackActionType::None, raid = type == RaidAttackActionType::Raid;
  if (titled) {
    sceneIcon->SetSprite(raid ? spriteIconRaid : spriteIconAttack);
    sceneText->SetText(raid ? Localization::Localize("gvq_raid_upper", "RAID")
                            : Localization::Localize("gvq_attack_upper", "ATTACK"));
  }
  root->SetActive(true);
  PlayAnySound("ForestCurtains");

  // An earlier movement must stop first, or two sequences would pull at the same curtains.
  moving_.Kill();
  Sequence closing(this);
  for (SceneObject* const curtain : {leftCurtain.get(), rightCurtain.get()}) {
    curtain->SetAnchored({curtain == leftCurtain ? -kOpen : kOpen, 0});
    curtain->Get<FadeGroup>()->SetAlpha(0);
    closing.Insert(0, Tween::AnchoredX(curtain, 0, 1)).Insert(0, Tween::Alpha(curtain, 1, 0.5f));
  }
  for (SceneObject* const title : {sceneIcon->object(), sceneText->object()}) {
    // Set to 0 even without a title: WithdrawCurtains takes that scale to mean that there is none
    // to shrink.
    title->SetScale(0);
    if (titled) closing.Insert(0.1f, Tween::Scale(title, 1, 0.25f).SetEase(Ease::kOutBack));
  }
  moving_ = closing.OnComplete(onComplete);
  StartRoutine(EndAtTouch(moving_));
}

void RaidAttackScreenTransition::WithdrawCurtains(float delay, Action onComplete) {
  Sequence opening(this);
  for (SceneObject* const curtain : {leftCurtain.get(), rightCurtain.get()})
    opening.Insert(delay, Tween::AnchoredX(curtain, curtain == leftCurtain ? -kOpen : kOpen, 1))
        .Insert(delay, Tween::Alpha(curtain, 0, 1));
  if (sceneIcon->object()->scale().x != 0)
    for (SceneObject* const title : {sceneIcon->object(), sceneText->object()})
      opening.Insert(delay, Tween::Scale(title, 0, 0.25f).SetEase(Ease::kInBack));
  moving_ = opening.OnComplete(this, [this, onComplete] {
    // The root goes first, so that onComplete finds IsShowing() false and can close the curtains
    // again without having them hidden after it.
    root->SetActive(false);
    onComplete();
  });
  StartRoutine(EndAtTouch(moving_));
}

}  // namespace Groveline
