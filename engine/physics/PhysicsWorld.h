#pragma once
// The world behind Body, Collider and Joint. Only their own sources include it. Nothing of the game
// runs while it steps: contacts are written down and told afterwards.

#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"

#include <box2d/box2d.h>
#include <vector>

// The solver is at its best with things of 0.1 to 10 metres.
inline constexpr float kUnitsPerMetre = 100;

inline b2Vec2 ToMetres(Vec2 units) {
  return {units.x / kUnitsPerMetre, units.y / kUnitsPerMetre};
}
inline Vec2 ToUnits(const b2Vec2& metres) {
  return Vec2{metres.x, metres.y} * kUnitsPerMetre;
}
inline Collider* ColliderOf(const b2Fixture* fixture) {
  return reinterpret_cast<Collider*>(const_cast<b2Fixture*>(fixture)->GetUserData().pointer);
}

// A body's own coordinates (in units) to the screen's.
Matrix PlaceOf(const b2Body* body);

class PhysicsWorld : b2ContactListener, b2DestructionListener {
 public:
  static PhysicsWorld& Get();       // steps with World from the first use on
  static PhysicsWorld* existing();  // none after a reset

  PhysicsWorld();
  void Step();
  // New bodies, shapes and joints, and objects that were moved by hand.
  void Settle();

  b2Body* ground() const { return ground_; }  // the screen, for joints that hold on to it

  b2World world{{0, -9.81f}};
  std::vector<Body*> bodies;
  std::vector<Collider*> colliders;
  std::vector<Joint*> joints;

 private:
  struct Touch {
    Ref<Collider> a, b;
  };

  void BeginContact(b2Contact* contact) override;
  // Comes when something went along with its body.
  void SayGoodbye(b2Joint* joint) override;
  void SayGoodbye(b2Fixture* fixture) override;
  void TellTouches();
  void ForgetAll();

  b2Body* ground_ = nullptr;
  std::vector<Touch> touches_;
};
