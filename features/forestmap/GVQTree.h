#pragma once
// One tree of a forest's picture: still to plant, grown, or cut down and smoking. Its object
// stands at the foot of the trunk.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"

namespace ForestMap {

class GVQTree : public Component {
 public:
  Ref<Image> treeImage, shadowImage;
  Ref<SceneObject> growScaler;
  Ref<SceneObject> mound;  // marks the spot until something grows there
  Color shadowColor{0.04f, 0.16f, 0.16f, 0.3f};
  SpriteRef spriteChoppedTree;

  int GrowthState() const { return growthState; }  // a MapItem::Status
  SceneObject* originTransform() const { return growScaler.get(); }
  // A standing tree's shadow moves to `shadowParent`, so that it falls on no other tree.
  Sequence SetGrowthState(int state, bool instant, bool delayGrowth, SceneObject* shadowParent);

  void OnCreated() override;

 private:
  void ShowPicture();
  void Dig();
  void Settle(SceneObject* shadowParent);

  int growthState = 0;
  SpriteRef spriteFullGrownTree;
  Vec2 posFullGrownTree;
  Ref<SceneObject> choppedTreeSmokeEfx, dig_;
};

}  // namespace ForestMap
