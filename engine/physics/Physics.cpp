#include "engine/physics/Physics.h"

#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

static bool IsLayer(int layer) {
  return layer >= 0 && layer < 32;
}

Vec2 Physics::gravity() {
  return ToUnits(PhysicsWorld::Get().world.GetGravity());
}

void Physics::SetGravity(Vec2 gravity) {
  PhysicsWorld::Get().world.SetGravity(ToMetres(gravity));
}

bool Physics::meet(int layer, int other) {
  if (!IsLayer(layer) || !IsLayer(other)) return true;
  return !(PhysicsWorld::Get().apart[layer] >> other & 1);
}

void Physics::SetMeet(int layer, int other, bool meet) {
  if (!IsLayer(layer) || !IsLayer(other)) return;
  auto& apart = PhysicsWorld::Get().apart;
  for (const auto& [one, two] : {std::pair{layer, other}, std::pair{other, layer}}) {
    const uint32_t bit = 1u << two;
    apart[one] = meet ? apart[one] & ~bit : apart[one] | bit;
  }
}

std::optional<RayHit> Physics::CastRay(Vec2 from, Vec2 to) {
  struct Nearest : b2RayCastCallback {
    std::optional<RayHit> hit;
    float ReportFixture(b2Fixture* fixture, const b2Vec2& point, const b2Vec2& normal,
                        float fraction) override {
      hit = {ColliderOf(fixture), ToUnits(point), {normal.x, normal.y}};
      return fraction;  // nothing beyond counts any more
    }
  } nearest;
  if (from == to) return std::nullopt;
  PhysicsWorld::Get().Settle();
  PhysicsWorld::Get().world.RayCast(&nearest, ToMetres(from), ToMetres(to));
  if (nearest.hit) nearest.hit->distance = from.DistanceTo(nearest.hit->point);
  return nearest.hit;
}

template <class Accepts>
static std::vector<Collider*> Query(const Rect& area, Accepts accepts) {
  struct All : b2QueryCallback {
    explicit All(Accepts accepts) : accepts(accepts) {}
    Accepts accepts;
    std::vector<Collider*> found;
    bool ReportFixture(b2Fixture* fixture) override {
      Collider* collider = ColliderOf(fixture);
      if (accepts(fixture) && std::find(found.begin(), found.end(), collider) == found.end())
        found.push_back(collider);
      return true;
    }
  } all(accepts);
  PhysicsWorld::Get().Settle();
  const b2AABB box{ToMetres(area.position()), ToMetres(area.position() + area.size())};
  PhysicsWorld::Get().world.QueryAABB(&all, box);
  return all.found;
}

std::vector<Collider*> Physics::At(Vec2 point) {
  return Query({point.x, point.y, 0, 0},
               [point](b2Fixture* fixture) { return fixture->TestPoint(ToMetres(point)); });
}

std::vector<Collider*> Physics::Near(const Rect& area) {
  const b2AABB box{ToMetres(area.position()), ToMetres(area.position() + area.size())};
  // The index behind the query keeps boxes a little larger than they are.
  return Query(area, [box](b2Fixture* fixture) {
    for (int i = 0; i < fixture->GetShape()->GetChildCount(); ++i) {
      b2AABB exact;
      fixture->GetShape()->ComputeAABB(&exact, fixture->GetBody()->GetTransform(), i);
      if (b2TestOverlap(exact, box)) return true;
    }
    return false;
  });
}
