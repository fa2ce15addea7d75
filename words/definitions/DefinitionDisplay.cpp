/*
 * Each time it is enabled, shows its group at full opacity, waits, fades it out evenly and
 * switches its object off.
 */
#include "words/definitions/DefinitionDisplay.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"

DESCRIBE(DefinitionDisplay, Component) {
  REQUIRED(group);
  FIELDS(waitTime, fadeTime);
}

void DefinitionDisplay::OnEnabled() {
  // A fade left from an earlier showing would otherwise hide the panel too soon.
  Tween::KillAll(this);
  group->SetAlpha(1);
  Tween::Alpha(group->object(), 0, std::max(fadeTime, 0.0f))
      .SetDelay(waitTime)
      .SetEase(Ease::kLinear)
      .SetOwner(this)
      .OnComplete(this, [this] { object()->SetActive(false); });
}
