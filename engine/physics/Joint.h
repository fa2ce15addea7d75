#pragma once
// Ties its object's body to another one, or to a place on the screen when it names none.

#include "engine/data/Names.h"
#include "engine/physics/Body.h"

enum class JointKind {
  Hinge,  // turns about the place
  Rope,   // keeps the two no further apart than its length
};
ENUM_NAMES(JointKind, Hinge, Rope)

class Joint : public Component {
 public:
  JointKind kind = JointKind::Hinge;
  Ref<Body> other;
  Vec2 at;           // on the own object
  float length = 0;  // of a Rope; 0: as far apart as the two are when they are tied

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class PhysicsWorld;
  void Settle();  // ties them once both are there

  class b2Joint* Tie(class b2Body* own, class b2Body* to) const;

  class b2Joint* joint_ = nullptr;
  bool hadOther_ = false;
};
