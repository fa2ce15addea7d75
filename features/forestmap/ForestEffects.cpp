/*
 * Plays two short effects and then removes their objects. The seeds need a single call; the dig
 * needs StartDigAnimation first and FadeHole later, when something comes out of the hole.
 */
#include "features/forestmap/ForestEffects.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Particles.h"
#include "ui/audio/Play.h"

namespace ForestMap {

DESCRIBE(GVQSeedParticles, Component) {
  REQUIRED(trailParticles, burstParticles, trailDestination);
  FIELDS(staggerDuration);
}
DESCRIBE(GVQDigAnimation, Component) {
  REQUIRED(holeImage, shovelImage);
}

void GVQSeedParticles::PlayParticles(Vec2 destinationPosition, int particleCount) {
  trailDestination->SetWorldPosition(destinationPosition);
  for (int seed = 0; seed < particleCount; ++seed)
    After(staggerDuration * static_cast<float>(seed), {},
          {this, [this] { trailParticles->FlyTo(trailDestination, 1, 0.7f); }});
  burstParticles->Play();
  object()->DestroyAfter(4);
}

void GVQDigAnimation::StartDigAnimation() {
  const Vec2 raised = shovelImage->position();
  // Two sequences run side by side. The shovel is down at 0.15, 0.45 and 0.75 s, and the hole
  // widens from 0.15, 0.4 and 0.65 s. The shovel has faded at 1.3 s.
  Sequence strokes(this), hole(this);
  for (const float width : {0.3f, 0.6f, 1.f}) {
    strokes.Call([] { PlayAnySound("TreeDig"); })
        .Append(Tween::Move(shovelImage, {}, 0.15f))
        .Append(Tween::Move(shovelImage, raised, 0.15f));
    hole.Wait(width < 0.5f ? 0.15f : 0.2f).Append(Tween::Scale(holeImage, width, 0.05f));
  }
  strokes.Wait(0.2f).Append(Tween::Alpha(shovelImage, 0, 0.2f));
}

void GVQDigAnimation::FadeHole() {
  Tween::Alpha(holeImage, 0, 0.65f);
  object()->DestroyAfter(1.5f);  // the shovel has left by then
}

}  // namespace ForestMap
