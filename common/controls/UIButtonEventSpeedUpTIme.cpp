#include "common/controls/UIButtonEventSpeedUpTIme.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(UIButtonEventSpeedUpTIme, Component) {
  FIELDS(timeEffect);
}

void UIButtonEventSpeedUpTIme::OnPointerDown(const Pointer&) {
  if (Time::scale() == 0) return ResetTimeScale();
  switch (timeEffect) {
    case TimeEffect::SpeedUp:
      return Time::SetScale(fastTimeScale);
    case TimeEffect::SlowDown:
      return Time::SetScale(slowTimeScale);
    case TimeEffect::Pause:
      return Time::SetScale(pauseTimeScale);
  }
}

// In game time, which stands still in a pause: so that one lasts until the next press.
void UIButtonEventSpeedUpTIme::OnPointerUp(const Pointer&) {
  After(0.01f, "reset", {this, &UIButtonEventSpeedUpTIme::ResetTimeScale});
}

void UIButtonEventSpeedUpTIme::ResetTimeScale() {
  Time::SetScale(1);
}
