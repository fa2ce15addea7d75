/*
 * Ends objects on two signals: a touch on the collider destroys the other object, being disabled
 * the component's own.
 */
#include "common/effects/DestroyHelpers.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(DestroyByBoundary, Component) {}
DESCRIBE(DestroyOnDisable, Component) {}

void DestroyByBoundary::OnStart() {
  // Without a Collider on the object nothing is hooked up.
  if (auto* edge = Get<Collider>()) edge->touched.Add(this, &DestroyByBoundary::OnTouched);
}

void DestroyByBoundary::OnTouched(const Contact& contact) {
  if (contact.other) contact.other->object()->Destroy();
}

void DestroyOnDisable::OnDisabled() {
  object()->Destroy();
}
