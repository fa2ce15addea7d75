/*
 * Runs each fade as a named tween, so that a new one replaces the last on the same group.
 */
#include "words/completion/Fades.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"

static constexpr std::string_view kFade = "fade";

static void Fade(FadeGroup* group, float alpha, float seconds, float delay) {
  if (!group) return;
  // Otherwise an earlier fade that still waits would later undo this one.
  Tween::KillAll(group->object(), kFade);
  // Takes effect at once, even if the fade is delayed.
  group->SetBlocksInput(alpha > 0);
  Tween::Alpha(group->object(), alpha, seconds).SetDelay(delay).SetName(kFade);
}

void Hide(FadeGroup* group) {
  Fade(group, 0, 0, 0);
  if (group) group->SetAlpha(0);
}

void FadeIn(FadeGroup* group, float seconds, float delay) {
  Fade(group, 1, seconds, delay);
}

void FadeOut(FadeGroup* group, float seconds, float delay) {
  Fade(group, 0, seconds, delay);
}

void EndFade(FadeGroup* group) {
  if (group) Tween::CompleteAll(group->object(), kFade);
}
