#pragma once
// Something to press. It gives way under the finger at once, and counts a click when the finger is
// lifted above it. Other click handlers on its object hear clicks even while the button takes none.

#include "engine/ui/controls/Control.h"
#include "engine/ui/touch/Pointer.h"

class Button : public Control, public PressHandler, public ClickHandler {
 public:
  Event<> clicked;
  float pressedScale = 0.94f;
  bool costly = false;  // takes only taps that are meant for it, see Pointer.h
  float pause = 0;      // seconds after a tap that it took, in which it takes no other

  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerUp(const Pointer& pointer) override;
  void OnPointerClick(const Pointer& pointer) override;
  void OnDisabled() override;

 protected:
  virtual void Click() { clicked(); }
  // The pause begins now. For who does only later what he was tapped for.
  void Rest();

 private:
  static const bool described_;

  bool pressed_ = false;
  double restsUntil_ = 0;
  Vec2 rest_{1, 1};  // the object's scale when nobody presses it
};
