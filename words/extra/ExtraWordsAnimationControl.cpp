/*
 * Animates the object it sits on: OnEnabled pops it up, Sway then rocks it without end, and
 * StopAnimation fades it out and switches off its parent.
 */
#include "words/extra/ExtraWordsAnimationControl.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"

DESCRIBE(ExtraWordsAnimationControl, Component) {
  FIELDS(WaveSpeed);
}

void ExtraWordsAnimationControl::OnEnabled() {
  Tween::KillAll(object());
  // StopAnimation leaves the object clear, so it has to be made visible again.
  Tween::Alpha(object(), 1, 0.1f);
  object()->SetRotation(0);
  object()->SetScale(0.3f);
  Tween::Scale(object(), 1, 0.6f)
      .SetEase(Ease::kOutBack)
      .OnComplete(this, &ExtraWordsAnimationControl::Sway);
}

void ExtraWordsAnimationControl::Sway() {
  object()->SetRotation(-5);
  // One swing takes half a second divided by WaveSpeed: at 0.7 about 0.71 seconds, or 1.43 there
  // and back. The speed must stay above 0.
  Tween::Rotate(object(), 5, 0.5f / WaveSpeed)
      .SetEase(Ease::kInOutSine)
      .SetLoops(-1, Loop::kBackAndForth);
}

void ExtraWordsAnimationControl::OnDisabled() {
  Tween::KillAll(object());
}

void ExtraWordsAnimationControl::StopAnimation() {
  if (!running()) return;
  Tween::KillAll(object());
  Tween::Alpha(object(), 0, 0.25f).OnComplete(this, [this] {
    object()->parent()->SetActive(false);
  });
}
