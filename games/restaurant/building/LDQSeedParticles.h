#pragma once
// Coins on their way from the buy button to what they pay for. The effect goes by itself.

#include "engine/data/Geometry.h"
#include "engine/scene/Component.h"

namespace Larderlux {

class LDQSeedParticles : public Component {
 public:
  Ref<Particles> trailParticles, burstParticles;
  Ref<SceneObject> trailDestination;
  float staggerDuration = 0.1f;  // seconds from one to the next

  void PlayParticles(Vec2 destinationPosition, int particleCount);
};

}  // namespace Larderlux
