/*
 * Sends a trail from this object to a given point, with a burst and a sound; the destination is
 * moved first, since the trail flies to it.
 */
#include "features/daily/level/WGDailyChallengeParticles.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"
#include "ui/audio/Play.h"

DESCRIBE(WGDailyChallengeParticles, Component) {
  REQUIRED(trailParticles, burstParticles, trailDestination);
}

void WGDailyChallengeParticles::PlayParticles(Vec2 destinationPosition) {
  trailDestination->SetWorldPosition(destinationPosition);
  trailParticles->FlyTo(trailDestination, 1, kFlight);
  burstParticles->Play();
  PlaySound("DailyPoint");
}
