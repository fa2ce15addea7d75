/*
 * Switches its object off as soon as it is enabled, if the flag is set.
 */
#include "app/support/HideByPlatform.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(HideByPlatform, Component) {
  FIELDS(hideOnAndroid);
}

void HideByPlatform::OnEnabled() {
  if (hideOnAndroid) object()->SetActive(false);
}
