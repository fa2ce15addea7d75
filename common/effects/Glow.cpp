/*
 * Runs an endless chain of fades, each half a cycle long: when one completes it starts the one
 * back, until OnDisabled kills it.
 */
#include "common/effects/Glow.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"

DESCRIBE(Glow, Component) {
  FIELDS(cycleDuraton, maxAlpha, minAlpha);
}

void Glow::Fade(float alpha, void (Glow::*next)()) {
  GetOrAdd<FadeGroup>();
  // GlowUp or GlowDown may be called in mid-fade and then replaces it.
  Tween::KillAll(this);
  Tween::Alpha(object(), alpha, cycleDuraton / 2)
      .SetEase(Ease::kInOutQuad)
      .InRealTime()
      .SetOwner(this)
      .OnComplete(this, next);
}

void Glow::OnDisabled() {
  Tween::KillAll(this);
}
