#include "engine/physics/Joint.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(Joint, Component) {
  FIELDS(kind, other, at, otherAt, length, touches);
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
  if (other && !other->body_) return;
  joint_ = Tie(own->body_, other ? other->body_ : PhysicsWorld::Get().ground());
}

b2Joint* Joint::Tie(b2Body* own, b2Body* to) const {
  const b2Vec2 here = ToMetres(object()->ToWorld(at));
  const b2Vec2 there = ToMetres(other ? other->object()->ToWorld(otherAt) : otherAt);
  const auto make = [this](auto& plan) {
    plan.collideConnected = touches;
    return PhysicsWorld::Get().world.CreateJoint(&plan);
  };
  if (kind == JointKind::Hinge) {
    b2RevoluteJointDef hinge;
    hinge.Initialize(own, to, here);
    return make(hinge);
  }
  if (kind == JointKind::Weld) {
    b2WeldJointDef weld;
    weld.Initialize(own, to, here);
    return make(weld);
  }
  b2DistanceJointDef distance;
  distance.Initialize(own, to, here, there);
  if (length > 0)
    distance.length = distance.minLength = distance.maxLength = length / kUnitsPerMetre;
  if (kind == JointKind::Rope) distance.minLength = 0;
  return make(distance);
}
