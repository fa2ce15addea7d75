#include "common/controls/StateButton.h"

#include "engine/scene/Type.h"

DESCRIBE(StateButton, Button) {}

ButtonState StateButton::State() const {
  if (!interactable()) return ButtonState::Disabled;
  if (held_) return ButtonState::Pressed;
  return hovered_ ? ButtonState::Highlighted : ButtonState::Normal;
}

void StateButton::Show(bool instant) {
  shown_ = State();
  DoStateTransition(shown_, instant);
}

void StateButton::OnEnabled() {
  Button::OnEnabled();
  Show(true);
}

void StateButton::OnDisabled() {
  Button::OnDisabled();
  held_ = hovered_ = false;
}

// Nobody tells when a button is switched off or on.
void StateButton::OnLateUpdate() {
  if (State() != shown_) Show(false);
}

// Before the button itself gives way, so that its size can still be asked.
void StateButton::OnPointerDown(const Pointer& pointer) {
  held_ = answers();
  if (held_) Show(false);
  Button::OnPointerDown(pointer);
}

void StateButton::OnPointerUp(const Pointer& pointer) {
  held_ = false;
  Button::OnPointerUp(pointer);
}
