/*
 * Insets the object at each chosen edge by the distance between the visible and the safe part of
 * the screen, when it is enabled and at every resize until it is disabled.
 */
#include "engine/ui/layout/SafeArea.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

DESCRIBE(SafeArea) {
  FIELDS(left, bottom, right, top);
}

void SafeArea::OnEnabled() {
  Screen::resized.AddOnce(this, &SafeArea::Fit);
  Fit();
}

void SafeArea::OnDisabled() {
  Screen::resized.Remove(this);
}

void SafeArea::Fit() {
  const Rect all = Screen::visible(), safe = Screen::safe();
  object()->Stretch(left ? safe.left() - all.left() : 0, bottom ? safe.bottom() - all.bottom() : 0,
                    right ? all.right() - safe.right() : 0, top ? all.top() - safe.top() : 0);
}
