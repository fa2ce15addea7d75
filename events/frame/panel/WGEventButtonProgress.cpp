#include "events/frame/panel/WGEventButtonProgress.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"
#include "events/frame/WGEventHandler.h"

using Plain = WGEventButtonProgress;
using Attack = WGEventButtonProgressAttackMadness;
using Raid = WGEventButtonProgressRaidMadness;
static const auto described = Describe<Plain, WGEventButtonV2>("WGEventButtonProgress");
static const auto attack = Describe<Attack, Plain>("WGEventButtonProgressAttackMadness");
static const auto raid = Describe<Raid, Attack>("WGEventButtonProgressRaidMadness");

void Plain::Refresh() {
  if (eventHandler) buttonLabel->SetText(eventHandler->GetGameButtonText());
}

void Plain::ShowIntroAnimation() {
  Tween::Alpha(canvasGroup->object(), 1, 1).From(0);
}

bool Attack::HasPoints() const {
  return eventHandler && eventHandler->ProgressDisplayPoints() > 0;
}

void Attack::Initialize(WGEventHandler& handler) {
  Plain::Initialize(handler);
  Refresh();
}

void Attack::Refresh() {
  Plain::Refresh();
  canvasGroup->SetAlpha(HasPoints() ? 1 : 0);
}

void Attack::ShowIntroAnimation() {
  if (HasPoints()) Plain::ShowIntroAnimation();
}

void Raid::Refresh() {
  Plain::Refresh();
  const bool shows = HasPoints() || EventHooks::Get().pointGainShowing();
  canvasGroup->SetAlpha(shows ? 1 : 0);
  canvasGroup->SetTakesInput(shows);
}
