#pragma once
// Dresses a button, a row or the head of a window in an event's picture and colour.

#include "engine/scene/Component.h"

class WGEventHandler;

class EventLook : public Component {
 public:
  Ref<Image> picture;
  std::vector<Ref<Graphic>> grounds;

  void Show(WGEventHandler& handler);
};
