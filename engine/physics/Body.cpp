/*
 * Keeps a Box2D body and its scene object at the same place. Before a step, TakePlace hands over
 * the settings and moves the body if the object was moved from outside; after it, GivePlace writes
 * the result back. `place_` and `angle_` hold what both last agreed on, which is how the two
 * directions are told apart. Without a Box2D body, speeds read as zero and setting them does
 * nothing.
 */
#include "engine/physics/Body.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <cmath>
#include <numbers>

DESCRIBE(Body, Component) {
  FIELDS(kind, gravity, drag, turnDrag, upright, fast);
}

static constexpr float kRadian = 180 / std::numbers::pi_v<float>;  // in degrees

static float AngleOf(const SceneObject* object) {
  return std::atan2(object->world().b, object->world().a);
}

static b2BodyType TypeOf(BodyKind kind) {
  switch (kind) {
    case BodyKind::Dynamic:
      return b2_dynamicBody;
    case BodyKind::Kinematic:
      return b2_kinematicBody;
    default:
      return b2_staticBody;
  }
}

void Body::OnEnabled() {
  PhysicsWorld& physics = PhysicsWorld::Get();
  place_ = object()->worldPosition();
  angle_ = AngleOf(object());
  b2BodyDef start;
  start.type = TypeOf(kind);
  start.position = ToMetres(place_);
  start.angle = angle_;
  body_ = physics.world.CreateBody(&start);
  physics.bodies.push_back(this);
}

// Asks for existing() so that leaving does not create a new world. DestroyBody takes fixtures and
// joints along, and SayGoodbye makes their owners drop the pointers.
void Body::OnDisabled() {
  PhysicsWorld* physics = PhysicsWorld::existing();
  if (!physics || !body_) return;
  physics->world.DestroyBody(body_);
  body_ = nullptr;
  std::erase(physics->bodies, this);
}

void Body::TakePlace() {
  body_->SetType(TypeOf(kind));
  body_->SetGravityScale(gravity);
  body_->SetLinearDamping(drag);
  body_->SetAngularDamping(turnDrag);
  body_->SetFixedRotation(upright);
  body_->SetBullet(fast);
  const Vec2 place = object()->worldPosition();
  const float angle = AngleOf(object());
  // Exact comparison works because GivePlace stores what it reads back from the object, rounding
  // included.
  if (place == place_ && angle == angle_) return;
  place_ = place;
  angle_ = angle;
  body_->SetTransform(ToMetres(place), angle);
  // SetTransform does not wake a sleeping body, which would then hang where it was put.
  body_->SetAwake(true);
}

void Body::GivePlace() {
  if (!body_->IsAwake() || body_->GetType() == b2_staticBody) return;
  object()->SetWorldPosition(ToUnits(body_->GetPosition()));
  // The body counts its turns.
  const float turn = std::remainder(body_->GetAngle() - AngleOf(object()), 360 / kRadian);
  // Adds the difference, so the object keeps its own count of turns: with the body at 370 degrees
  // and the object at 350, read as -10, the remainder of 380 is 20, which gives 370.
  object()->SetRotation(object()->rotation() + turn * kRadian);
  // As the object keeps them, so that rounding does not look like a move by hand.
  place_ = object()->worldPosition();
  angle_ = AngleOf(object());
}

Vec2 Body::velocity() const {
  return body_ ? ToUnits(body_->GetLinearVelocity()) : Vec2{};
}
void Body::SetVelocity(Vec2 velocity) {
  if (body_) body_->SetLinearVelocity(ToMetres(velocity));
}
float Body::spin() const {
  return body_ ? body_->GetAngularVelocity() * kRadian : 0;
}
void Body::SetSpin(float spin) {
  if (body_) body_->SetAngularVelocity(spin / kRadian);
}

void Body::Wake() {
  if (body_) body_->SetAwake(true);
}
