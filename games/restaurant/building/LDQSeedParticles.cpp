/*
 * Shows a burst at once and sends trail particles one after another, in real time, to a place in
 * the world, then destroys its own object.
 */
#include "games/restaurant/building/LDQSeedParticles.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Particles.h"

namespace Larderlux {

DESCRIBE(LDQSeedParticles, Component) {
  REQUIRED(trailParticles, burstParticles, trailDestination);
  FIELDS(staggerDuration);
}

void LDQSeedParticles::PlayParticles(Vec2 destinationPosition, int particleCount) {
  trailDestination->SetWorldPosition(destinationPosition);
  const Action fly{this, [this] { trailParticles->FlyTo(trailDestination, 1, 0.7f); }};
  for (int i = 0; i < particleCount; ++i)
    Tween::Delay(this, staggerDuration * static_cast<float>(i), fly).InRealTime();
  burstParticles->Play();
  // At the default 0.1 seconds apart, 40 launches start before this removal.
  Tween::Delay(this, 4, {this, [this] { object()->Destroy(); }}).InRealTime();
}

}  // namespace Larderlux
