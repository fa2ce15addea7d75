#pragma once
// The gift for extra words: it pops up, then sways until it is collected. Its parent is the group
// that comes and goes with it.

#include "engine/scene/Component.h"

class ExtraWordsAnimationControl : public Component {
 public:
  float WaveSpeed = 0.7f;  // how lively it sways; 1: once a second

  void StopAnimation();  // fades it out and hides the group

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Sway();
};
