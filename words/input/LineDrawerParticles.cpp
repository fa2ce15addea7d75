/*
 * Moves its own object from place to place, a frame apart, and plays the particles at each; the
 * list is passed by value so that the routine keeps its own while it waits.
 */
#include "words/input/LineDrawerParticles.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(LineDrawerParticles, Component) {}

void LineDrawerParticles::Play(std::vector<Vec2> positions) {
  StartRoutine(PlayInSequence(std::move(positions)));
}

Routine LineDrawerParticles::PlayInSequence(std::vector<Vec2> positions) {
  for (const Vec2 position : positions) {
    object()->SetWorldPosition(position);
    GetOrAdd<Particles>()->Play();
    co_await NextFrame();
  }
}
