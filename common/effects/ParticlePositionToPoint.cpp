/*
 * Reads the point's world position afresh at each late update, so that the particles follow a
 * point that moves.
 */
#include "common/effects/ParticlePositionToPoint.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(ParticlePositionToPoint, Component) {
  FIELDS(attractionPoint);
}

void ParticlePositionToPoint::OnLateUpdate() {
  if (!attractionPoint) return;
  if (auto* const particles = Get<Particles>())
    particles->SteerTo(attractionPoint->worldPosition());
}
