#pragma once
// The shape of a body, or on an object without one, something that stands still. Scale and turn
// count; shapes of children belong to the nearest Body above.

#include "engine/scene/Component.h"

#include <vector>

class Body;
class Collider;

// What a listener learns about a touch.
struct Contact {
  Collider* other;  // none when it is gone by now
};

class Collider : public Component {
 public:
  // May be changed at any time, except for the shape.
  float density = 1;     // mass of 100 x 100 units
  bool trigger = false;  // lets everything through, but tells

  // Comes after the step in which it happened, so listeners may destroy anything. Two things touch
  // only when at least one has a dynamic body.
  Event<const Contact&> touched;

  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  // In own coordinates: four corners, or the middle of a circle with its radius.
  struct Form {
    std::vector<Vec2> points;
    float radius = 0;
  };
  virtual Form form() const = 0;

 private:
  friend class PhysicsWorld;
  void FindBody();  // or adds one that stands still
  void Settle();    // gives the body a shape, or a new one when size or place have changed
  void Build(const Matrix& place);
  void Clear();

  Ref<Body> body_;
  std::vector<class b2Fixture*> fixtures_;
  bool built_ = false;
  Matrix builtPlace_;  // own coordinates to those of the body
  Vec2 builtSize_;
};

// The object's rectangle, unless it has a size of its own.
class BoxCollider : public Collider {
 public:
  Vec2 size;

 protected:
  Form form() const override;
};

// The circle inside the object's rectangle, unless it has a radius of its own.
class CircleCollider : public Collider {
 public:
  float radius = 0;

 protected:
  Form form() const override;
};
