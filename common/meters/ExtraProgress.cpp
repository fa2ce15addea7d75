/*
 * Turns a value into a width: SetCurrent stores it, and UpdateUI gives the object that share of a
 * full width measured earlier.
 */
#include "common/meters/ExtraProgress.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

DESCRIBE(ExtraProgress, Component) {
  FIELDS(sourceTransform, target);
}
DESCRIBE(ExtraProgressFlexible, ExtraProgress) {}

void ExtraProgress::SetCurrent(float value) {
  current_ = value;
  UpdateUI();
}

void ExtraProgress::UpdateUI() {
  // Has to come before SetSize: without a source, the full width is this object's own. 30 of 120
  // on a bar 200 wide then gives 50.
  if (maxWidth_ < 0) maxWidth_ = (sourceTransform ? sourceTransform.get() : object())->width();
  if (target == 0) return;
  const float part = std::clamp(current_ / target, 0.f, 1.f);
  object()->SetSize({part * maxWidth_, object()->height()});
}

void ExtraProgressFlexible::OnLateUpdate() {
  if (maxWidth_ < 0 || !sourceTransform || sourceTransform->width() == maxWidth_) return;
  maxWidth_ = sourceTransform->width();
  UpdateUI();
}
