#pragma once
// Questions about what stands where. Objects take part in the physics through Body and the
// colliders. All lengths are design units, so speeds are units a second.

#include "engine/data/Geometry.h"

#include <span>

class Collider;

struct RayHit {
  Collider* collider;
  Vec2 point;
  float distance = 0;  // that the circle came
};

class Physics {
 public:
  // What a circle meets on its way, nearest first, as many as there is room for; says how many.
  // Triggers do not count here, nor does what it only slides along or is moving out of.
  static size_t CastCircle(Vec2 from, Vec2 to, float radius, std::span<RayHit> hits);
};
