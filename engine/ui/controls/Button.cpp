/*
 * Shrinks an object while a finger holds it, lets it grow back on release and passes on the clicks
 * that count. Both movements are tweens of one name, which tells them from tweens that others run
 * on the object.
 */
#include "engine/ui/controls/Button.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/ButtonClicks.h"

const bool Button::described_ = [] {
  Describe<Button, Control>("Button")
      .Field("clicked", &Button::clicked)
      .Field("pressedScale", &Button::pressedScale)
      .Field("pause", &Button::pause);
  return true;
}();

Event<Button*>& ButtonClicks::any = PerWorld();

static constexpr float kSeconds = 0.08f;
static constexpr std::string_view kPress = "press";

// A button that something else is moving stays in its hands.
void Button::OnPointerDown(const Pointer&) {
  if (pressed_ || !answers()) return;
  if (Tween::IsTweening(object(), kPress)) {
    Tween::KillAll(object(), kPress);  // on its way back to `rest_`
  } else if (Tween::IsTweening(object())) {
    return;
  } else {
    // Read only when no tween runs: a scale caught halfway back would become the new rest, and
    // quick taps would shrink the button more and more.
    rest_ = object()->scale();
  }
  pressed_ = true;
  // A part of the way at once: the tween moves from the next frame on.
  const Vec2 end = rest_ * pressedScale;
  // From a rest of 1 and a `pressedScale` of 0.94 this shows 0.982 at once.
  object()->SetScale(Lerp(object()->scale(), end, 0.3f));
  Tween::Scale(object(), end, kSeconds).SetName(kPress).InRealTime();
}

void Button::OnPointerUp(const Pointer&) {
  if (!pressed_) return;
  pressed_ = false;
  Tween::KillAll(object(), kPress);
  Tween::Scale(object(), rest_, kSeconds).SetName(kPress).InRealTime();
}

void Button::OnPointerClick(const Pointer& pointer) {
  if (!answers() || pointer.unseen() || (costly && !pointer.meant())) return;
  if (Time::realNow() < restsUntil_ - kTimeSlack) return;
  Rest();
  ButtonClicks::any(this);
  Click();
}

void Button::Rest() {
  restsUntil_ = Time::realNow() + pause;
}

void Button::OnDisabled() {
  if (!pressed_ && !Tween::IsTweening(object(), kPress)) return;
  pressed_ = false;
  Tween::KillAll(object(), kPress);
  // The killed tween would leave the scale halfway.
  object()->SetScale(rest_);
}
