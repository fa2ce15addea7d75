#pragma once
// What holds for everything that falls, bounces and touches: gravity, and questions about what
// stands where. Objects take part through Body and the colliders. All lengths
// are design units, so speeds are units a second.

#include "engine/data/Geometry.h"

#include <span>
#include <vector>

class Collider;

struct RayHit {
  Collider* collider;
  Vec2 point;
  Vec2 normal;         // away from what was hit, length 1
  float distance = 0;  // that the ray or the circle came
};

class Physics {
 public:
  static Vec2 gravity();  // units a second, gained each second; {0, -981} unless set
  static void SetGravity(Vec2 gravity);

  // ---- questions; triggers count too ----
  static std::vector<Collider*> At(Vec2 point);

  // What a circle meets on its way, nearest first, as many as there is room for; says how many.
  // Triggers do not count here, nor does what it only slides along or is moving out of.
  static size_t CastCircle(Vec2 from, Vec2 to, float radius, std::span<RayHit> hits);
};
