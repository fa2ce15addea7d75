#include "common/effects/DestroyHelpers.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

static const auto describedBoundary = Describe<DestroyByBoundary, Component>("DestroyByBoundary");
static const auto describedOnDisable = Describe<DestroyOnDisable, Component>("DestroyOnDisable");

void DestroyByBoundary::OnStart() {
  if (auto* edge = Get<Collider>()) edge->touched.Add(this, &DestroyByBoundary::OnTouched);
}

void DestroyByBoundary::OnTouched(const Contact& contact) {
  if (contact.other) contact.other->object()->Destroy();
}

void DestroyOnDisable::OnDisabled() {
  object()->Destroy();
}
