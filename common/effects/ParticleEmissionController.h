#pragma once
// Nothing uses this yet. Lets buttons and notices switch a particle system on and off by name.

#include "engine/scene/Component.h"

class ParticleEmissionController : public Component {
 public:
  Ref<Particles> particles;

  void PlayEffects();
  void StopEffects();
};
