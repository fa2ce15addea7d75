#pragma once
// An arrow: it flies until it sticks in the wheel, or breaks on one that sticks there and falls.
// Its colliders are triggers, so that arrows in quick succession do not push each other aside.

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

class Body;
class Collider;
struct Contact;

namespace KVQ::Minigames::ArrowWheel {

class FlyingArrow : public Component {
 public:
  static constexpr std::string_view kStuck = "StuckArrow";  // the tag of an obstacle

  Ref<Image> arrowimage;
  SpriteRef normalSprite, brokenSprite;
  Ref<Collider> normalColl, brokenColl;
  Ref<Body> rb;
  bool hit = false;  // broken

  void SetSpeed(float speed);
  void ClearRigidBody();
  void SetNormalColliderActive(bool state);

  void OnCreated() override;
  void OnFixedStep() override;

 private:
  void OnTouched(const Contact& contact);
  void ShowState();

  Vec2 heldVelocity;
  float heldSpin = 0;
};

}  // namespace KVQ::Minigames::ArrowWheel
