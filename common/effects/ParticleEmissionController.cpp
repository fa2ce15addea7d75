/*
 * Passes each of its two calls straight on to the required particle system and keeps no state of
 * its own.
 */
#include "common/effects/ParticleEmissionController.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(ParticleEmissionController, Component) {
  REQUIRED(particles);
  FUNCTIONS(PlayEffects, StopEffects);
}

void ParticleEmissionController::PlayEffects() {
  particles->Play();
}
void ParticleEmissionController::StopEffects() {
  particles->Stop();
}
