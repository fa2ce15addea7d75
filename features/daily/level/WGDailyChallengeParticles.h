#pragma once
// The sun or moon that flies from its letter to the bar of stars, and the sparks that it leaves.

#include "engine/scene/Component.h"

class WGDailyChallengeParticles : public Component {
 public:
  static constexpr float kFlight = 0.8f;  // seconds

  Ref<Particles> trailParticles, burstParticles;
  Ref<SceneObject> trailDestination;

  void PlayParticles(Vec2 destinationPosition);  // from where it stands; on the screen
};
