/*
 * Gives bodies their Box2D fixtures and renews them when the object's size or its place on the
 * body changes. In each round FindBody comes first, since it may add a body, and Settle comes
 * after Body::TakePlace, since it measures against the body's new position. The subclasses supply
 * corners or a circle in own coordinates through form(), and Build carries these over to the body.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <algorithm>
#include <cmath>

DESCRIBE(Collider, Component) {
  FIELDS(density, trigger, touched);
}
DESCRIBE(BoxCollider, Collider) {
  FIELDS(size);
}
DESCRIBE(CircleCollider, Collider) {
  FIELDS(radius);
}

void Collider::OnEnabled() {
  PhysicsWorld::Get().colliders.push_back(this);
}

void Collider::OnDisabled() {
  PhysicsWorld* physics = PhysicsWorld::existing();
  if (!physics) return;
  Clear();
  std::erase(physics->colliders, this);
}

// Also works after the body went first: SayGoodbye has emptied the list by then, so no fixture is
// destroyed twice.
void Collider::Clear() {
  for (b2Fixture* fixture : std::exchange(fixtures_, {}))
    fixture->GetBody()->DestroyFixture(fixture);
  built_ = false;
}

void Collider::FindBody() {
  if (body_) return;
  body_ = object()->GetAbove<Body>();
  if (body_) return;
  body_ = object()->Add<Body>();
  // Add may already have made a dynamic body, the default; TakePlace passes the new kind on before
  // the step.
  body_->kind = BodyKind::Static;
}

// Rounding makes a moving shape tremble against its body.
static bool IsSame(const Matrix& one, const Matrix& two) {
  // Measured against the place last built, not the last step, so slow drift adds up: at 0.04 units
  // a step, the third step reaches 0.12 and builds anew.
  constexpr float kStretch = 0.002f, kShift = 0.1f;
  const auto near = [](float a, float b, float apart) { return std::abs(a - b) < apart; };
  return near(one.a, two.a, kStretch) && near(one.b, two.b, kStretch) &&
         near(one.c, two.c, kStretch) && near(one.d, two.d, kStretch) &&
         near(one.x, two.x, kShift) && near(one.y, two.y, kShift);
}

void Collider::Settle() {
  b2Body* const body = body_ ? body_->body_ : nullptr;
  if (!body) return;
  const Matrix place = PlaceOf(body).Inverse() * object()->world();
  if (!built_ || object()->size() != builtSize_ || !IsSame(place, builtPlace_)) {
    Clear();
    Build(place);
  }
  for (b2Fixture* fixture : fixtures_) {
    // Build leaves the sensor flag out, so new fixtures get it here as well, before the solver
    // sees them.
    fixture->SetSensor(trigger);
    if (fixture->GetDensity() == density) continue;
    fixture->SetDensity(density);
    // SetDensity alone leaves the body's mass as it was.
    body->ResetMassData();
  }
}

// Thinner boxes than a unit have no inside for the solver.
static bool IsThick(const std::vector<Vec2>& box) {
  // Needs box[1] and box[3] to be the neighbours of box[0], as BoxCollider orders them. A box of
  // 100 x 0.6 passes with 120 against a diagonal just over 100; 100 x 0.5 gives 100 and fails.
  const Vec2 one = box[1] - box[0], other = box[3] - box[0];
  const float area = std::abs(one.x * other.y - one.y * other.x);
  return 2 * area > std::max(box[0].DistanceTo(box[2]), box[1].DistanceTo(box[3]));
}

void Collider::Build(const Matrix& place) {
  // Set even when the box proves too thin for a fixture, so that it is not tried again until size
  // or place changes.
  built_ = true;
  builtPlace_ = place;
  builtSize_ = object()->size();
  const auto add = [this](const b2Shape& shape) {
    b2FixtureDef fixture;
    fixture.shape = &shape;
    fixture.density = density;
    fixture.friction = 0.4f;
    fixture.restitution = 0.1f;  // of the speed comes back
    fixture.userData.pointer = reinterpret_cast<uintptr_t>(this);
    fixtures_.push_back(body_->body_->CreateFixture(&fixture));
  };

  Form shape = form();
  for (Vec2& point : shape.points) point = place.Apply(point);
  if (shape.radius > 0) {
    b2CircleShape circle;
    circle.m_p = ToMetres(shape.points.front());
    // A circle stays a circle under uneven scale, with the same area as the ellipse: scaled 4 by
    // 1, a radius of 50 becomes 100.
    const float stretch = std::sqrt(std::abs(place.a * place.d - place.b * place.c));
    circle.m_radius = shape.radius * stretch / kUnitsPerMetre;
    return add(circle);
  }
  if (!IsThick(shape.points)) return;
  b2Vec2 corners[4];
  std::transform(shape.points.begin(), shape.points.end(), corners, ToMetres);
  b2PolygonShape box;
  box.Set(corners, 4);
  add(box);
}

// ---- shapes ----

Collider::Form BoxCollider::form() const {
  const Rect whole = object()->rect();
  const Vec2 half = (size == Vec2{} ? whole.size() : size) / 2;
  const Vec2 middle = whole.centre();
  return {{middle - half, middle + Vec2{half.x, -half.y}, middle + half,
           middle + Vec2{-half.x, half.y}}};
}

Collider::Form CircleCollider::form() const {
  const Rect whole = object()->rect();
  return {{whole.centre()}, radius > 0 ? radius : std::min(whole.w, whole.h) / 2};
}
