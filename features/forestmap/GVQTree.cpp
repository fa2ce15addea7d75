/*
 * Switches a tree between its states, at once or with digging and growing. SetGrowthState stores
 * the state first; ShowPicture and Settle read it when they run, which in the animated case is
 * inside the returned sequence. The caller may pause that sequence, but the digging is already
 * under way by then.
 */
#include "features/forestmap/GVQTree.h"

#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "features/forestmap/ForestEffects.h"
#include "features/forestmap/Map.h"
#include "ui/audio/Play.h"

namespace ForestMap {

DESCRIBE(GVQTree, Component) {
  REQUIRED(treeImage, shadowImage, growScaler, mound, spriteChoppedTree);
  FIELDS(shadowColor);
}

void GVQTree::OnCreated() {
  shadowImage->SetTint(shadowColor);
}

Sequence GVQTree::SetGrowthState(int state, bool instant, bool delayGrowth,
                                 SceneObject* shadowParent) {
  growthState = state;
  const float size = state == MapItem::kUnplanted ? 0 : 1;
  Sequence growth(this);
  if (instant) {
    ShowPicture();
    growScaler->SetScale(size);
    Settle(shadowParent);
    return growth;
  }
  Dig();
  // As long as the three strokes of the shovel, 0.3 s each.
  if (delayGrowth) growth.Wait(0.9f);
  growth
      .Call(this,
            [this] {
              ShowPicture();
              PlayAnySound("TreeGet");
              if (dig_) dig_->Get<GVQDigAnimation>()->FadeHole();
              Resources::Make("features/forestmap/Sprout", object())->DestroyAfter(2);
            })
      .Append(Tween::Scale(growScaler, 0.9f * size, 0.4f).SetEase(Ease::kOutQuad))
      .Append(Tween::Scale(growScaler, size, 0.25f).SetEase(Ease::kOutBounce))
      .Call(this, [this, parent = Ref<SceneObject>(shadowParent)] { Settle(parent); });
  return growth;
}

void GVQTree::ShowPicture() {
  SceneObject* const picture = treeImage->object();
  // The grown picture and its place are noted before the first change, or a tree first shown as a
  // stump would have nothing to go back to.
  if (!spriteFullGrownTree) {
    spriteFullGrownTree = treeImage->sprite();
    posFullGrownTree = picture->anchored();
  }
  const bool chopped = growthState == MapItem::kDamaged;
  treeImage->SetSprite(chopped ? spriteChoppedTree : spriteFullGrownTree);
  treeImage->SetNativeSize();
  picture->SetAnchored({chopped ? 0 : posFullGrownTree.x, posFullGrownTree.y});
  if (chopped && !choppedTreeSmokeEfx)
    choppedTreeSmokeEfx = Resources::Make("features/forestmap/Smoke", object());
  // The reference is emptied as well, so that a later felling makes new smoke.
  if (!chopped && choppedTreeSmokeEfx) std::exchange(choppedTreeSmokeEfx, {})->Destroy();
}

// Whatever was on the spot, a mound or a stump, makes way for the hole.
void GVQTree::Dig() {
  mound->SetActive(false);
  // At scale 0 the old picture is out of sight until ShowPicture has replaced it.
  growScaler->SetScale(0);
  dig_ = Resources::Make(GVQDigAnimation::kMoldkit, object());
  dig_->MoveToBack();
  dig_->Get<GVQDigAnimation>()->StartDigAnimation();
}

void GVQTree::Settle(SceneObject* shadowParent) {
  const bool planted = growthState != MapItem::kUnplanted;
  mound->SetActive(!planted);
  shadowImage->object()->SetActive(planted);
  if (!planted || !shadowParent) return;
  SceneObject* const shadow = shadowImage->object();
  // Parent and anchor both bear on where the shadow lies, so its place in the world is noted
  // before they change and restored after.
  const Vec2 place = shadow->worldPosition();
  shadow->SetParent(shadowParent);
  shadow->SetAnchor(object()->anchorMin());  // it stays below the tree when the window changes
  shadow->SetWorldPosition(place);
}

}  // namespace ForestMap
