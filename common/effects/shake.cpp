/*
 * Shakes the object with tweens and sets it back to a remembered position and rotation as each
 * tween completes. OnEnabled records that resting pose, both ways of shaking go through Begin for
 * owner and completion, and Stop kills what still runs. Anything that moves the object while this
 * is enabled has to call setInitialValues afterwards, or the next restore takes it back to the old
 * place.
 */
#include "common/effects/shake.h"

#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"

DESCRIBE(shake, Component) {
  FIELDS(shakePosition, positionMagnitude, positionEventReceiver, positionCallWhenFinished,
         shakeRotate, rotationMagnitude, rotationEventReceiver, rotationCallWhenFinished,
         shakeOnEnable, iterations, duration, startDelay, randomDelay, minMaxDelay,
         shakeNowDuration);
  FUNCTIONS(Shake, ShakeNow, Stop);
}

void shake::OnEnabled() {
  setInitialValues();
  if (shakeOnEnable) Shake();
}

void shake::setInitialValues() {
  initialPosition_ = object()->position();
  initialRotation_ = object()->rotation();
}

void shake::RestoreInitialTransformSpecs() {
  object()->SetPosition(initialPosition_);
  object()->SetRotation(initialRotation_);
}

float shake::Delay() const {
  return randomDelay ? Random().FloatFromTo(minMaxDelay.x, minMaxDelay.y) : startDelay;
}

void shake::Shake() {
  constexpr float kStrength = 10;
  constexpr int kSwings = 100;
  // Delay() is asked separately for each tween, so with randomDelay the turn and the move can
  // start at different times.
  if (shakeRotate)
    Begin(Tween::ShakeRotation(object(), rotationMagnitude, duration, kSwings)
              .SetDelay(Delay())
              .SetLoops(iterations),
          &shake::rotationEventReceiver, &shake::rotationCallWhenFinished);
  if (shakePosition)
    Begin(Tween::Shake(object(), kStrength, duration, kSwings)
              .Snapped()
              .SetDelay(Delay())
              .SetLoops(iterations),
          &shake::positionEventReceiver, &shake::positionCallWhenFinished);
}

void shake::ShakeNow() {
  if (shakeRotate)
    Begin(Tween::ShakeRotation(object(), rotationMagnitude, shakeNowDuration, 50, Shaking::kSteady),
          &shake::rotationEventReceiver, &shake::rotationCallWhenFinished);
  if (shakePosition)
    Begin(Tween::Shake(object(), positionMagnitude, shakeNowDuration, 150, Shaking::kSteady)
              .Snapped(),
          &shake::positionEventReceiver, &shake::positionCallWhenFinished);
}

void shake::Begin(Tween tween, Ref<SceneObject> shake::*receiver, std::string shake::*call) {
  tween.SetOwner(this).OnComplete(this, [this, receiver, call] {
    // Restored before the notice goes out, so that the receiver finds the object back in its
    // place.
    RestoreInitialTransformSpecs();
    ShakeNotice notice;
    notice.sender = this;
    if (this->*receiver && !(this->*call).empty())
      Notices::Send(this->*receiver, this->*call, &notice);
  });
}

void shake::Stop() {
  // Killed first, or a running tween would move the object off again. OnDisabled comes here too,
  // so the next OnEnabled records the resting pose.
  Tween::KillAll(this);
  RestoreInitialTransformSpecs();
}
