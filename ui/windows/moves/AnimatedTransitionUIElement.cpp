/*
 * Ties an element's fades to the level flow: OnStart subscribes FadeOut to the event before
 * completion and, if asked, starts FadeIn. Without that event the component disables itself and
 * does neither.
 */
#include "ui/windows/moves/AnimatedTransitionUIElement.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"

#include <algorithm>

DESCRIBE(AnimatedTransitionUIElement, Component) {
  FIELDS(osselAnimation, outDelay, TransitionIn);
}

static constexpr float kFade = 0.25f;

void AnimatedTransitionUIElement::OnStart() {
  const Flow flow = LevelFlow()();
  if (!flow.beforeLevelComplete) return SetEnabled(false);
  flow.beforeLevelComplete->Add(this, &AnimatedTransitionUIElement::FadeOut);
  // The fade must begin before the flow goes on: an outDelay of 1 with a levelCompleteDelay of 0.5
  // becomes 0.5. The fade's own 0.25 seconds come on top.
  outDelay = std::min(outDelay, flow.levelCompleteDelay);
  if (TransitionIn) StartRoutine(FadeIn());
}

Routine AnimatedTransitionUIElement::FadeIn() {
  GetOrAdd<FadeGroup>()->SetAlpha(0);
  co_await NextFrame();
  FadeTo(kFade, 0, 1, false);
}

void AnimatedTransitionUIElement::FadeOut() {
  constexpr float kFigureFade = 0.75f;
  if (osselAnimation) {
    Tween::Tint(object(), {1, 1, 1, 0}, kFigureFade);
  } else if (object()->activeInTree()) {
    FadeTo(kFade, 1, 0, true);
  }
}

// Begins at what the element shows now.
void AnimatedTransitionUIElement::FadeTo(float duration, float, float to, bool doDelay) {
  GetOrAdd<FadeGroup>();
  // The button follows the target alpha at once, so a leaving button takes no taps even while its
  // fade is still delayed.
  if (auto* const button = Get<Button>()) button->SetInteractable(to > 0);
  Tween::Alpha(object(), to, duration).SetDelay(doDelay ? outDelay : 0);
}
