#include "words/definitions/DefinitionDisplay.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"

static const auto described = Describe<DefinitionDisplay, Component>("DefinitionDisplay")
                                  .Field("waitTime", &DefinitionDisplay::waitTime)
                                  .Field("fadeTime", &DefinitionDisplay::fadeTime)
                                  .Required("group", &DefinitionDisplay::group);

void DefinitionDisplay::OnEnabled() {
  Tween::KillAll(this);
  group->SetAlpha(1);
  Tween::Alpha(group->object(), 0, std::max(fadeTime, 0.0f))
      .SetDelay(waitTime)
      .SetEase(Ease::kLinear)
      .SetOwner(this)
      .OnComplete(this, [this] { object()->SetActive(false); });
}
