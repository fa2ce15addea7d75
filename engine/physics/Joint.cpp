/*
 * Makes the Box2D joint as soon as both bodies exist. Settle tries in every round while `joint_`
 * is null, which it is again after SayGoodbye, when either body was destroyed. Kind, place and
 * length are read only while tying.
 */
#include "engine/physics/Joint.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(Joint, Component) {
  FIELDS(kind, other, at, length);
}

void Joint::OnEnabled() {
  PhysicsWorld::Get().joints.push_back(this);
}

void Joint::OnDisabled() {
  PhysicsWorld* physics = PhysicsWorld::existing();
  if (!physics) return;
  if (joint_) physics->world.DestroyJoint(joint_);
  joint_ = nullptr;
  std::erase(physics->joints, this);
}

void Joint::Settle() {
  const Body* own = Get<Body>();
  if (joint_ || !own || !own->body_ || other == own) return;
  // A joint to another body that has gone does not turn into one to the screen.
  if (hadOther_ && !other) return;
  hadOther_ = other != nullptr;
  // The other body is merely disabled: wait, and tie afresh from wherever the two are when it
  // returns.
  if (other && !other->body_) return;
  joint_ = Tie(own->body_, other ? other->body_ : PhysicsWorld::Get().ground());
}

b2Joint* Joint::Tie(b2Body* own, b2Body* to) const {
  b2World& world = PhysicsWorld::Get().world;
  const b2Vec2 here = ToMetres(object()->ToWorld(at));
  if (kind == JointKind::Hinge) {
    b2RevoluteJointDef hinge;
    hinge.Initialize(own, to, here);
    return world.CreateJoint(&hinge);
  }
  b2DistanceJointDef rope;
  rope.Initialize(own, to, here, to->GetPosition());
  if (length > 0) rope.length = rope.maxLength = length / kUnitsPerMetre;
  // Initialize sets the least length equal to the greatest, which would make a rigid rod.
  rope.minLength = 0;
  return world.CreateJoint(&rope);
}
