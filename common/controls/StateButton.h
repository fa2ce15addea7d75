#pragma once
// A button that tells its subclass about every change of state, for looks beyond the usual ones. A
// change while the object is inactive shows at once when it comes back.

#include "engine/ui/controls/Button.h"

enum class ButtonState { Normal, Highlighted, Pressed, Disabled };

class StateButton : public Button, public HoverHandler {
 public:
  void OnEnabled() override;
  void OnStart() override { Show(true); }
  void OnDisabled() override;
  void OnLateUpdate() override;
  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerUp(const Pointer& pointer) override;
  void OnPointerEnter(const Pointer&) override { hovered_ = true; }
  void OnPointerExit(const Pointer&) override { hovered_ = false; }

 protected:
  // `instant`: without a fade.
  virtual void DoStateTransition(ButtonState state, bool instant) = 0;

 private:
  ButtonState State() const;
  void Show(bool instant);

  ButtonState shown_ = ButtonState::Normal;
  bool hovered_ = false, held_ = false;
};
