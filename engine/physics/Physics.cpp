#include "engine/physics/Physics.h"

#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

Vec2 Physics::gravity() {
  return ToUnits(PhysicsWorld::Get().world.GetGravity());
}

void Physics::SetGravity(Vec2 gravity) {
  PhysicsWorld::Get().world.SetGravity(ToMetres(gravity));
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
