/*
 * Owns the Box2D world, made on first use, and drives each fixed step: settle the components, run
 * the solver, write places back to the objects, then tell of touches. Box2D is locked while it
 * steps, so contacts are only noted until listeners may change things.
 */
#include "engine/physics/PhysicsWorld.h"

#include "engine/data/Lasting.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

#include <cmath>
#include <memory>
#include <utility>

static Lasting<std::unique_ptr<PhysicsWorld>> Instance;

PhysicsWorld* PhysicsWorld::existing() {
  return Instance().get();
}

PhysicsWorld& PhysicsWorld::Get() {
  static const ResetWith reset([] {
    if (existing()) existing()->ForgetAll();
    Instance().reset();
  });
  if (!existing()) {
    Instance() = std::make_unique<PhysicsWorld>();
    World::physics.Add([] { Get().Step(); });
  }
  return *existing();
}

Matrix PlaceOf(const b2Body* body) {
  const b2Rot turn = body->GetTransform().q;
  const Vec2 at = ToUnits(body->GetPosition());
  return {turn.c, turn.s, -turn.s, turn.c, at.x, at.y};
}

PhysicsWorld::PhysicsWorld() {
  world.SetContactListener(this);
  world.SetDestructionListener(this);
  const b2BodyDef standing;
  ground_ = world.CreateBody(&standing);
}

// Components may live on for a moment, and must not reach for what is gone.
void PhysicsWorld::ForgetAll() {
  // A Box2D world that is destroyed does not call SayGoodbye, so the pointers are cleared by hand.
  for (Collider* collider : colliders) collider->fixtures_.clear();
  for (Joint* joint : joints) joint->joint_ = nullptr;
  for (Body* body : bodies) body->body_ = nullptr;
}

// The order matters: FindBody may add to `bodies`, shapes are measured against bodies already in
// place, and joints take their anchors from there. CastCircle calls this too, so it must bear
// repeating between steps.
void PhysicsWorld::Settle() {
  for (Collider* collider : colliders) collider->FindBody();
  for (Body* body : bodies) body->TakePlace();
  for (Collider* collider : colliders) collider->Settle();
  for (Joint* joint : joints) joint->Settle();
}

void PhysicsWorld::Step() {
  constexpr int kVelocityRounds = 8, kPositionRounds = 3;
  Settle();
  world.Step(Time::fixedStep(), kVelocityRounds, kPositionRounds);
  for (Body* body : bodies) body->GivePlace();
  TellTouches();
}

// ---- touches ----

void PhysicsWorld::BeginContact(b2Contact* contact) {
  touches_.push_back({ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB())});
}

void PhysicsWorld::TellTouches() {
  const auto tell = [](const Ref<Collider>& own, const Ref<Collider>& other) {
    if (own && own->running()) own->touched({other});
  };
  // Takes the list out first, so the loop does not depend on what listeners cause. If the first
  // one destroys the other collider, its Ref is empty and the second call does nothing.
  for (const auto& [a, b] : std::exchange(touches_, {})) {
    tell(a, b);
    tell(b, a);
  }
}

void PhysicsWorld::SayGoodbye(b2Joint* joint) {
  for (Joint* one : joints) {
    if (one->joint_ == joint) one->joint_ = nullptr;
  }
}

void PhysicsWorld::SayGoodbye(b2Fixture* fixture) {
  // All fixtures of a collider sit on one body and go together, so the first call may clear the
  // whole list. Settle builds again once there is a body.
  ColliderOf(fixture)->fixtures_.clear();
  ColliderOf(fixture)->built_ = false;
}
