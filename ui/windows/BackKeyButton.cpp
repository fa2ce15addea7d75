/*
 * Takes the keys while enabled and turns a press of the back key into a click on the button of the
 * same object, provided that the window above isn't leaving and the button is in sight and in
 * reach.
 */
#include "ui/windows/BackKeyButton.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/touch/Input.h"
#include "engine/ui/touch/Pointer.h"
#include "engine/ui/touch/Reach.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(BackKeyButton, Component) {}

void BackKeyButton::OnEnabled() {
  Input::TakeKeys(this, {this, &BackKeyButton::OnKey});
}

void BackKeyButton::OnDisabled() {
  Input::LeaveKeys(this);
}

bool BackKeyButton::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  const auto* const window = object()->GetAbove<KVQWindow>();
  Button* const button = Get<Button>();
  // What a finger can't reach, below a lesson for one, the key doesn't either.
  if (button && !(window && window->leaving()) && IsInSight() && IsInReach(*button))
    button->OnPointerClick(Pointer());
  // The press counts as handled even when no click came of it.
  return true;
}

bool BackKeyButton::IsInSight() const {
  if (object()->worldRect().w < 1) return false;  // still to pop up
  // One ancestor faded to nothing is enough to hide the button.
  for (const SceneObject* above = object(); above; above = above->parent())
    if (const auto* const group = above->Get<FadeGroup>(); group && group->alpha() <= 0)
      return false;
  return true;
}
