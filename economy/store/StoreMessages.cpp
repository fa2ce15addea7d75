/*
 * Puts a copy of the thanks template under the button's parent, at its world position, and hides
 * the button without removing it.
 */
#include "economy/store/StoreMessages.h"

#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"

SceneObject* ShowThanks(SceneObject* button) {
  SceneObject* const thanks =
      SceneObject::Copy(Resources::Template("economy/store/thanks"), button->parent());
  thanks->SetWorldPosition(button->worldPosition());
  button->SetActive(false);
  return thanks;
}
