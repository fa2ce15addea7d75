/*
 * Draws a lightning bolt along a row of scene points whenever the object is enabled.
 * AnimateLightning lengthens the line in jumps while FadeSize makes its width flicker, calls
 * OnStruck at full length, and finally disables the object.
 */
#include "events/points/AttackStartLightning.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Line.h"

#include <algorithm>

DESCRIBE(AttackStartLightning, Component) {
  REQUIRED(electricity);
  FIELDS(duration, lineWidth, maxLength, afterglow, electricityPositions);
}

void AttackStartLightning::OnEnabled() {
  electricity->SetWidth(0);
  StartRoutine(AnimateLightning());
}

void AttackStartLightning::RefreshLine() {
  linePoints.clear();
  // Reads the points anew at each change of length, and leaves out empty entries.
  for (const SceneObject* const point : electricityPositions)
    if (point) linePoints.push_back(electricity->object()->FromWorld(point->worldPosition()));
  displayLength = std::clamp(displayLength, 0.f, 1.f);
  // Rounds down to whole points: half of 5 points shows 2.
  const auto count = static_cast<int>(displayLength * static_cast<float>(linePoints.size()));
  electricity->SetPoints({linePoints.begin(), linePoints.begin() + count});
}

void AttackStartLightning::ShowLength(float share) {
  displayLength = share * maxLength;
  RefreshLine();
}

Routine AttackStartLightning::AnimateLightning() {
  const float step = duration * 0.142f;
  ShowLength(0.33f);
  co_await FadeSize(0, 3 * lineWidth, step);
  ShowLength(0.5f);
  co_await FadeSize(0.5f, lineWidth, step / 2);
  ShowLength(0.75f);
  co_await Seconds(step);
  ShowLength(1);
  OnStruck();
  co_await Seconds(step);
  co_await FadeSize(lineWidth, 2 * lineWidth, step / 2);
  co_await Seconds(step);
  co_await FadeSize(lineWidth, lineWidth, step / 4);
  co_await Seconds(step);
  co_await FadeSize(lineWidth, 0, step);
  co_await Seconds(afterglow);
  object()->SetActive(false);
}

// Both ends flare by a quarter. With a width of 2 for from and to, the line shrinks from 250 to
// 200 and then jumps back to 250.
Routine AttackStartLightning::FadeSize(float from, float to, float seconds) {
  constexpr float kUnits = 100, kFlare = 1.25f;
  const auto setWidth = [this](float width) { electricity->SetWidth(width * kUnits); };
  co_await Tween::Number(this, from * kFlare, to, seconds, setWidth).SetEase(Ease::kLinear);
  setWidth(to * kFlare);
}
