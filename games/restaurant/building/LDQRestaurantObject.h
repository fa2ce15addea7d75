#pragma once
// One of the things that a restaurant is built of: unseen, a silhouette while it comes next, built,
// or damaged and smoking. Its pictures are its direct children.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

class Image;

namespace Larderlux {

class LDQRestaurantObject : public Component {
 public:
  enum State { kUnbuilt, kBuilt, kDamaged };  // the statuses of a map

  Ref<SceneObject> origin;       // where effects and attacks aim
  Ref<SceneObject> brokenImage;  // optional; covers it while it is damaged
  Color colorUnbuiltObj{0, 0, 0, 0};
  Color colorNextObj{0, 0, 0, 0.5f};
  Color colorNormalObj{1, 1, 1, 1};
  Ref<SceneObject> disableObjectOnBuilt;  // optional; what stood in its place
  float damagedTilt = 0;                  // degrees

  SceneObject* AttackTransform() const { return origin.get(); }
  int GrowthState() const { return objectState; }
  Sequence SetObjectState(int state, bool instant, bool delayGrowth);
  void ToggleSilhouette(bool isOn);
  void SetImageColor(const Color& color);
  Vec2 GetAveragePosition() const;  // on the screen
  void RegisterChildImages();

  void OnCreated() override { RegisterChildImages(); }

 private:
  void ShowDamage(bool damaged);
  void Appear();

  int objectState = kUnbuilt;
  Ref<SceneObject> choppedTreeSmokeEfx;
  std::vector<Ref<Image>> images;
};

}  // namespace Larderlux
