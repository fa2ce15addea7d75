#pragma once
// Nothing uses this yet. Hides its object where a platform has no use for it.

#include "engine/scene/Component.h"

class HideByPlatform : public Component {
 public:
  bool hideOnAndroid = false;  // and wherever else the same build runs

  void OnEnabled() override;
};
