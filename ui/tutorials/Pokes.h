#pragma once
// For a hand that points at something: it taps in the air, so that it says what to do. The pivot is
// the tip of its finger.

#include "engine/scene/Component.h"

class Pokes : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
};
