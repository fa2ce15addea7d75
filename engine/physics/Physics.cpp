// A circle that meets a shape is a ray that meets the shape grown by the circle's radius: its sides
// moved outwards, and a disc on each corner.

#include "engine/physics/Physics.h"

#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

namespace {

float Dot(Vec2 a, Vec2 b) {
  return a.x * b.x + a.y * b.y;
}

struct Sweep : b2QueryCallback {
  static constexpr float kSliding = 1e-3f;  // so little towards something is along it

  Vec2 from, way;  // the way has length 1
  float reach = 0, radius = 0;
  std::span<RayHit> hits;
  size_t count = 0;

  bool ReportFixture(b2Fixture* fixture) override {
    if (fixture->IsSensor()) return true;
    const auto place = [fixture](b2Vec2 own) {
      return ToUnits(fixture->GetBody()->GetWorldPoint(own));
    };
    Collider* const collider = ColliderOf(fixture);
    if (const auto* circle = dynamic_cast<const b2CircleShape*>(fixture->GetShape())) {
      MeetDisc(collider, place(circle->m_p), circle->m_radius * kUnitsPerMetre);
    } else if (const auto* polygon = dynamic_cast<const b2PolygonShape*>(fixture->GetShape())) {
      for (int i = 0; i < polygon->m_count; ++i) {
        const Vec2 corner = place(polygon->m_vertices[i]);
        MeetSide(collider, corner, place(polygon->m_vertices[(i + 1) % polygon->m_count]));
        MeetDisc(collider, corner, 0);
      }
    }
    return true;
  }

  void MeetDisc(Collider* collider, Vec2 middle, float own) {
    const Vec2 towards = middle - from;
    const float ahead = Dot(towards, way), both = radius + own;
    const float room = both * both - (Dot(towards, towards) - ahead * ahead);
    if (ahead <= kSliding || room <= 0) return;
    const float distance = std::max(0.f, ahead - std::sqrt(room));
    const Vec2 normal = (from + way * distance - middle).Normalised();
    Keep({collider, middle + normal * own, distance});
  }

  // Corners go round against the clock, so the outside is on the right.
  void MeetSide(Collider* collider, Vec2 start, Vec2 end) {
    const Vec2 along = (end - start).Normalised(), normal{along.y, -along.x};
    const float closing = -Dot(way, normal), height = Dot(from - start, normal);
    if (closing <= kSliding || height < 0) return;
    const float distance = std::max(0.f, (height - radius) / closing);
    const float foot = Dot(from + way * distance - start, along);
    if (foot >= 0 && foot <= start.DistanceTo(end))
      Keep({collider, start + along * foot, distance});
  }

  // One hit for each collider, its nearest.
  void Keep(const RayHit& hit) {
    if (hit.distance > reach) return;
    size_t place = 0;
    while (place < count && hits[place].collider != hit.collider) ++place;
    if (place == hits.size()) --place;  // no room: it may push out the furthest
    if (place < count && hits[place].distance <= hit.distance) return;
    count = std::max(count, place + 1);
    for (; place > 0 && hits[place - 1].distance > hit.distance; --place)
      hits[place] = hits[place - 1];
    hits[place] = hit;
  }
};

}  // namespace

size_t Physics::CastCircle(Vec2 from, Vec2 to, float radius, std::span<RayHit> hits) {
  if (from == to || hits.empty()) return 0;
  Sweep sweep;
  sweep.from = from;
  sweep.way = (to - from).Normalised();
  sweep.reach = from.DistanceTo(to);
  sweep.radius = radius;
  sweep.hits = hits;
  const b2AABB around{ToMetres({std::min(from.x, to.x) - radius, std::min(from.y, to.y) - radius}),
                      ToMetres({std::max(from.x, to.x) + radius, std::max(from.y, to.y) + radius})};
  PhysicsWorld::Get().Settle();
  PhysicsWorld::Get().world.QueryAABB(&sweep, around);
  return sweep.count;
}
