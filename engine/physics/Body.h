#pragma once
// Makes its object move as a thing with weight. The colliders on the object and below it are its
// shape. Moving the object by hand or by a tween moves the body; else the body moves the object.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"

enum class BodyKind {
  Dynamic,    // falls, pushes and is pushed
  Kinematic,  // goes its way at its own speed, and pushes
  Static,     // stands
};
ENUM_NAMES(BodyKind, Dynamic, Kinematic, Static)

class Body : public Component {
 public:
  // May be changed at any time; they count from the next step on.
  BodyKind kind = BodyKind::Dynamic;
  float gravity = 1;  // times that of the world
  float drag = 0, turnDrag = 0;
  bool upright = false;  // never turns
  bool fast = false;     // so fast that it could pass through thin things

  Vec2 velocity() const;
  void SetVelocity(Vec2 velocity);
  float spin() const;  // degrees a second
  void SetSpin(float spin);
  // A body that has come to rest sleeps until something touches it.
  void Wake();

  void OnEnabled() override;
  void OnDisabled() override;  // it will start again from rest

 private:
  friend class PhysicsWorld;
  friend class Collider;
  friend class Joint;
  void TakePlace();  // from the object, if somebody else moved that
  void GivePlace();

  class b2Body* body_ = nullptr;  // while enabled
  Vec2 place_;                    // of the object, as the body knows it
  float angle_ = 0;
};
