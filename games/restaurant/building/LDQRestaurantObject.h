#pragma once
// One of the things that a restaurant is built of: unseen, a silhouette while it comes next, built,
// or damaged and smoking. Its pictures are its direct children.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

namespace Larderlux {

class Person;

class LDQRestaurantObject : public Component {
 public:
  enum State { kUnbuilt, kBuilt, kDamaged };  // the statuses of a map

  Ref<SceneObject> origin;       // where effects and attacks aim
  Ref<SceneObject> brokenImage;  // optional; covers it while it is damaged
  Ref<SceneObject> plume;        // optional; rises while it is damaged
  Ref<SceneObject> soot;         // optional; as large as the smoke effect that rises in it
  Color colorUnbuiltObj{0, 0, 0, 0};
  Color colorNextObj{0, 0, 0, 0.5f};
  Color colorNormalObj{1, 1, 1, 1};
  Ref<SceneObject> disableObjectOnBuilt;  // optional; what stood in its place
  float damagedTilt = 0;                  // degrees

  SceneObject* AttackTransform() const { return origin.get(); }
  int GrowthState() const { return objectState; }
  Person* GetPerson() const;                                              // none if it is a thing
  bool IsPartOfRoom() const { return damagedTilt == 0 && !GetPerson(); }  // a wall or the floor
  void MoveDamageTo(SceneObject* damageLayer, SceneObject* room);
  Sequence SetObjectState(int state, bool instant, bool delayGrowth);
  void ToggleSilhouette(bool isOn);
  void SetImageColor(const Color& color);
  Vec2 GetAveragePosition() const;  // Nothing calls this yet. On the screen.
  void RegisterChildImages();

  void OnCreated() override { RegisterChildImages(); }

 private:
  static void RiseBehindPeople(SceneObject* smoke, Vec2 place, SceneObject* room,
                               SceneObject* damageLayer);
  void ShowDamage(bool damaged);
  void Appear();

  int objectState = kUnbuilt;
  Ref<SceneObject> choppedTreeSmokeEfx;
  std::vector<Ref<Image>> images;
};

}  // namespace Larderlux
