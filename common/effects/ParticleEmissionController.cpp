#include "common/effects/ParticleEmissionController.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"

static const auto described =
    Describe<ParticleEmissionController, Component>("ParticleEmissionController")
        .Required("particles", &ParticleEmissionController::particles)
        .Function("PlayEffects", &ParticleEmissionController::PlayEffects)
        .Function("StopEffects", &ParticleEmissionController::StopEffects);

void ParticleEmissionController::PlayEffects() {
  particles->Play();
}
void ParticleEmissionController::StopEffects() {
  particles->Stop();
}
