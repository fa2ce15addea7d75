#pragma once
// Nothing uses this yet. A small panel that fades away by itself, a moment after it appeared.

#include "engine/scene/Component.h"

class DefinitionDisplay : public Component {
 public:
  float waitTime = 2, fadeTime = 0.5f;  // seconds
  Ref<FadeGroup> group;

  void OnEnabled() override;
};
