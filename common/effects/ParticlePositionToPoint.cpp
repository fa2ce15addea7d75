#include "common/effects/ParticlePositionToPoint.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"

static const auto described =
    Describe<ParticlePositionToPoint, Component>("ParticlePositionToPoint")
        .Field("attractionPoint", &ParticlePositionToPoint::attractionPoint);

void ParticlePositionToPoint::OnLateUpdate() {
  if (!attractionPoint) return;
  if (auto* const particles = Get<Particles>())
    particles->SteerTo(attractionPoint->worldPosition());
}
