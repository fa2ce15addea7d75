/*
 * Puts an event's text for the level on its button, and in two variants hides the button through
 * its alpha while there are no points to show. Refresh decides what is seen, and both variants
 * build on the Refresh of WGEventButtonProgress.
 */
#include "events/frame/panel/WGEventButtonProgress.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"
#include "events/frame/WGEventHandler.h"

DESCRIBE(WGEventButtonProgress, WGEventButtonV2) {}
DESCRIBE(WGEventButtonProgressAttackMadness, WGEventButtonProgress) {}
DESCRIBE(WGEventButtonProgressRaidMadness, WGEventButtonProgressAttackMadness) {}

void WGEventButtonProgress::Refresh() {
  if (eventHandler) buttonLabel->SetText(eventHandler->GetGameButtonText());
}

void WGEventButtonProgress::ShowIntroAnimation() {
  Tween::Alpha(canvasGroup->object(), 1, 1).From(0);
}

bool WGEventButtonProgressAttackMadness::HasPoints() const {
  return eventHandler && eventHandler->ProgressDisplayPoints() > 0;
}

void WGEventButtonProgressAttackMadness::Initialize(WGEventHandler& handler) {
  WGEventButtonProgress::Initialize(handler);
  // Refresh is virtual, so a raid button runs its own version here. The base comes first, because
  // HasPoints is false without a handler.
  Refresh();
}

void WGEventButtonProgressAttackMadness::Refresh() {
  WGEventButtonProgress::Refresh();
  canvasGroup->SetAlpha(HasPoints() ? 1 : 0);
}

void WGEventButtonProgressAttackMadness::ShowIntroAnimation() {
  // The fade ends at alpha 1 and would bring out a button that Refresh has hidden.
  if (HasPoints()) WGEventButtonProgress::ShowIntroAnimation();
}

void WGEventButtonProgressRaidMadness::Refresh() {
  WGEventButtonProgress::Refresh();
  const bool shows = HasPoints() || EventHooks::Get().pointGainShowing();
  canvasGroup->SetAlpha(shows ? 1 : 0);
  canvasGroup->SetTakesInput(shows);
}
