#pragma once
// Turns its object all the time.

#include "engine/scene/Component.h"

class CRotate : public Component {
 public:
  float speed = 0;  // degrees a second; the sign does not count
  bool counterClockwise = false;

  void OnUpdate() override;
};
