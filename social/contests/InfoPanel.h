#pragma once
// Rules or prizes over the window of a contest; the template "social/contests/panel". It is shown
// by activating it, and goes at a press beside its card, by its button and by the back key.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

class InfoPanel : public Component, public PressHandler {
 public:
  void Hide() { object()->SetActive(false); }

  void OnPointerDown(const Pointer&) override { Hide(); }
  void OnEnabled() override;
  void OnDisabled() override;
};
