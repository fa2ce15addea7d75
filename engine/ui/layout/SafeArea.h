#pragma once
// Fills its parent but for notches, rounded corners and system bars. The parent fills the screen.

#include "engine/scene/Component.h"

class SafeArea : public Component {
 public:
  // The edges at which it gives way. Read when the object appears and when the screen changes.
  bool left = true, bottom = true, right = true, top = true;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Fit();
};
