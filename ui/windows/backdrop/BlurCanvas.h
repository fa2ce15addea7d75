#pragma once
// Blurs the screen behind a pause screen, and clears it again.

#include "engine/scene/Component.h"

class BlurSource;

class BlurCanvas : public Component {
 public:
  float blurStrength = 24;

  void DoBlur();
  void StopBlur();

  void OnCreated() override;

 private:
  Ref<BlurSource> frostveilSource_;
};
