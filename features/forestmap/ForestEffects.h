#pragma once
// What is seen while a tree is planted: seeds fly to its spot, and a shovel digs the hole.

#include "engine/scene/Component.h"

namespace ForestMap {

// In the template "features/forestmap/Seeds". It removes itself.
class GVQSeedParticles : public Component {
 public:
  static constexpr std::string_view kMoldkit = "features/forestmap/Seeds";

  Ref<Particles> trailParticles, burstParticles;
  Ref<SceneObject> trailDestination;
  float staggerDuration = 0.1f;  // seconds between two seeds

  void PlayParticles(Vec2 destinationPosition, int particleCount);  // to a place on the screen
};

// In the template "features/forestmap/Dig". It removes itself when its hole has faded.
class GVQDigAnimation : public Component {
 public:
  static constexpr std::string_view kMoldkit = "features/forestmap/Dig";

  Ref<SceneObject> holeImage, shovelImage;

  void StartDigAnimation();
  void FadeHole();
};

}  // namespace ForestMap
