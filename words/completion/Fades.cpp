#include "words/completion/Fades.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Tween.h"
#include "engine/ui/FadeGroup.h"

static constexpr std::string_view kFade = "fade";

void Hide(FadeGroup* group) {
  if (!group) return;
  Tween::KillAll(group->object(), kFade);
  group->SetAlpha(0);
  group->object()->SetActive(false);
}

void FadeIn(FadeGroup* group, float seconds, float delay) {
  if (!group) return;
  Tween::KillAll(group->object(), kFade);
  group->object()->SetActive(true);
  Tween::Alpha(group->object(), 1, seconds).SetDelay(delay).SetName(kFade);
}

void FadeOut(FadeGroup* group, float seconds, float delay) {
  if (!group) return;
  Tween::KillAll(group->object(), kFade);
  Tween::Alpha(group->object(), 0, seconds)
      .SetDelay(delay)
      .SetName(kFade)
      .OnComplete(group, [group] { group->object()->SetActive(false); });
}
