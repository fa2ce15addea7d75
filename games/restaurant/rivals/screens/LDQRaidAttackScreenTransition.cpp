/*
 * Draws a dark curtain over the slot, lets a raid or attack symbol grow on it, and later opens a
 * ring onto the rival's restaurant. ExtendCurtains and WithdrawCurtains are a pair: the first
 * switches the dark image on and the second switches it off at its very end, so each extension
 * needs a withdrawal before taps get through again. Between them they share sceneIcon and
 * currentAttackRaidSceneType, which decide how the curtain goes. The ring is separate and has its
 * own middle, at which the view is covered.
 */
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenTransition.h"

#include "engine/data/Random.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/hud/SlotPanels.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQRaidAttackScreenTransition, Component) {
  REQUIRED(attackSceneIcon, raidSceneIcon, bgLightIcon, blackBGIcon, OpponentAvatarBg,
           OpponentAvatarPos, OpponentAvatarImage, OpponentAvatarMask, spriteIconAttack_mask,
           spriteIconRaid_mask, reveal_inside, reveal_outside, reveal_inside_image,
           reveal_outside_image, reveal_cover);
  FIELDS(attackLightnings);
}

// None hides both symbols but still points sceneIcon at the raid one, so sceneIcon is never null
// once this has run.
void LDQRaidAttackScreenTransition::SetIcon(RaidAttackActionType type) {
  attackSceneIcon->object()->SetActive(type == RaidAttackActionType::Attack);
  raidSceneIcon->object()->SetActive(type == RaidAttackActionType::Raid);
  sceneIcon = (type == RaidAttackActionType::Attack ? attackSceneIcon : raidSceneIcon)->object();
}

void LDQRaidAttackScreenTransition::ExtendCurtains(RaidAttackActionType type, Action onComplete,
                                                   Action onMiddle) {
  SceneObject *const dark = blackBGIcon->object(), *const light = bgLightIcon->object();
  currentAttackRaidSceneType = type;
  SetIcon(type);
  dark->SetActive(true);
  blackBGIcon->SetAlpha(0);
  sceneIcon->SetScale(0);
  light->SetScale(0);
  // Without a symbol the curtain goes black and clears again by itself: onMiddle runs after 0.5 +
  // 0.4 = 0.9 s, onComplete after 1.3 s. The dark image stays active even then, at alpha 0, until
  // WithdrawCurtains.
  if (type == RaidAttackActionType::None) {
    Sequence(this)
        .Wait(0.5f)
        .Append(Tween::Alpha(dark, 1, 0.4f))
        .Call(onMiddle)
        .Append(Tween::Alpha(dark, 0, 0.4f))
        .OnComplete(onComplete);
    return;
  }

  for (Image* const rim : {reveal_inside_image.get(), reveal_outside_image.get()})
    rim->SetSprite(type == RaidAttackActionType::Raid ? spriteIconRaid_mask
                                                      : spriteIconAttack_mask);
  if (type == RaidAttackActionType::Attack) StartRoutine(StrikeLightnings());
  // An earlier withdrawal may have left the symbol faded out (raid) or 1400 units down (attack),
  // so both are reset before it grows.
  sceneIcon->SetAnchored({0, 0});
  sceneIcon->Get<FadeGroup>()->SetAlpha(1);
  Sequence(this)
      .Append(Tween::Scale(sceneIcon, 1, 0.25f).SetEase(Ease::kOutBack))
      .Join(Tween::Scale(light, 1, 0.25f))
      .Join(Tween::Alpha(light, 1, 0.25f))
      .Join(Tween::Alpha(dark, 0.5f, 0.25f))
      .Wait(0.75f)
      .OnComplete(onComplete);
}

bool LDQRaidAttackScreenTransition::IsShowing() const {
  // True from the start of ExtendCurtains to the end of WithdrawCurtains, including stretches in
  // which nothing moves.
  return blackBGIcon->object()->active();
}

Routine LDQRaidAttackScreenTransition::StrikeLightnings() {
  // The bolts overlap the growing symbol, as nothing waits for this routine. With three of them,
  // the last strikes 1.0 to 1.4 s after the first.
  for (size_t i = 0; i < attackLightnings.size(); ++i) {
    attackLightnings[i]->SetActive(true);
    PlaySound("KitchenThunder");
    co_await Seconds(Random().FloatFromTo(0.5f, 0.7f));
  }
}

void LDQRaidAttackScreenTransition::WithdrawCurtains(float delay, bool reveal, Action onComplete) {
  SceneObject *const dark = blackBGIcon->object(), *const light = bgLightIcon->object();
  // A symbol at scale 0 means that the curtain had none, so there is nothing to shrink and just
  // the delay passes. The reveal flag counts in the raid branch alone.
  const bool grown = sceneIcon && sceneIcon->scale().x != 0;
  Sequence opening(this);
  if (!grown) {
    opening.Wait(delay);
  } else if (currentAttackRaidSceneType == RaidAttackActionType::Raid) {
    opening.Wait(delay)
        .Append(Tween::Scale(sceneIcon, 0, 0.5f).SetEase(Ease::kOutBack))
        .Join(Tween::Alpha(sceneIcon, 0, 0.5f))
        .Join(Tween::Scale(light, 0, 0.5f))
        .Join(Tween::Alpha(light, 0, 0.5f));
    if (reveal) opening.Call(this, &LDQRaidAttackScreenTransition::ShowOpponentAvatar);
    opening.Append(Tween::Alpha(dark, 0, 0.5f));
  } else {
    // The light's half second is part of the delay: with 1.5 the dusk begins to lift at 0.5 + 1.0
    // = 1.5 s, and the symbol drops out at 2.0 s. A delay below 0.5 is treated as 0.5.
    opening.Append(Tween::Scale(light, 0, 0.5f))
        .Join(Tween::Alpha(light, 0, 0.5f))
        .Wait(std::max(0.f, delay - 0.5f))
        .Append(Tween::Alpha(dark, 0, 0.5f))
        .Append(Tween::AnchoredY(sceneIcon, -1400, 0.5f).SetEase(Ease::kInQuad));
  }
  opening.OnComplete(this, [this, onComplete] {
    SetIcon(RaidAttackActionType::None);
    sceneIcon->SetScale(0);
    // The dark image goes before onComplete runs, so the callback finds IsShowing false and may
    // extend the curtain again.
    blackBGIcon->object()->SetActive(false);
    onComplete();
  });
}

// The rival steps out of the hatch above the reels.
void LDQRaidAttackScreenTransition::ShowOpponentAvatar() {
  Tween::Alpha(OpponentAvatarBg->object(), 1, 0.5f);
  if (const auto* const slot = LDQSlotUIManager::Instance()) {
    OpponentAvatarMask->SetWorldPosition(slot->reelsController->reelsRoot->worldPosition());
    OpponentAvatarPos->SetWorldPosition(slot->headChefController->HeadshotPos->worldPosition());
    // The chef's panel hides its own head while the rival's takes its place. Whoever ends the
    // scene must show it again.
    slot->headChefController->ShowProfileHead(false);
  }
  if (const auto& rival = LDQRaidAttackManager::Instance()->currentRaidOpponent)
    RaidAvatars::Show(*OpponentAvatarImage, rival->avatarId);
  OpponentAvatarPos->SetActive(true);
  Tween::Scale(OpponentAvatarPos, 1.5f, 0.5f);
}

void LDQRaidAttackScreenTransition::MoveOpponentAvatarPosTo(const SceneObject* target) {
  Tween::Scale(OpponentAvatarPos, 1, 0.5f);
  // The flight takes 0.3 s, after which this portrait vanishes. The caller shows its own at the
  // target at that moment, so the two times must agree.
  Tween::MoveWorld(OpponentAvatarPos, target->worldPosition(), 0.3f)
      .SetEase(Ease::kInOutCubic)
      .OnComplete(this, [this] { OpponentAvatarPos->SetActive(false); });
}

void LDQRaidAttackScreenTransition::ShowReavelAnimation(Action onMiddle) {
  StartRoutine(Reveal(onMiddle));
}

Routine LDQRaidAttackScreenTransition::Reveal(Action onMiddle) {
  PlaySound("RingOpens");
  reveal_inside->SetActive(true);
  reveal_inside->SetScale(0);
  reveal_outside->SetScale(0);
  co_await Tween::Scale(reveal_inside, 10, 0.4f).SetEase(Ease::kInQuart);
  // The disc now covers everything, so what lies behind it can be exchanged unseen. The disc is
  // swapped for the ring with a hole right after, without a wait between.
  onMiddle();

  const Vec2 closed = reveal_cover->size();
  reveal_inside->SetActive(false);
  reveal_cover->SetActive(true);
  const Tween widening =
      Tween::Scale(reveal_outside, 10, 0.4f).SetEase(Ease::kInQuart).OnStep(this, [this, closed] {
        // The ring's outer size grows with the rim, or its hole would lag behind: a rim 100 units
        // wide at scale 5 adds 500 to the closed size. That size is put back at the end for the
        // next reveal.
        reveal_cover->SetSize(closed + reveal_outside->size() * reveal_outside->scale().x);
      });
  co_await widening;
  reveal_cover->SetActive(false);
  reveal_cover->SetSize(closed);
  reveal_outside->SetScale(0);
}

}  // namespace Larderlux
