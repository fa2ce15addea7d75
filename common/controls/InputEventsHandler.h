#pragma once
// Turns sideways drags into parts of the screen's width: all the way across adds up to 1.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

class InputEventsHandler : public Component, public DragHandler {
 public:
  Event<float> HandleDragAction;

  void OnDrag(const Pointer& pointer) override;
};
