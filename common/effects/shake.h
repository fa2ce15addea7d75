#pragma once
// Shakes its object, to draw the eye to it: some time after it appears, or when told. It always
// comes back to where it was.

#include "engine/scene/Component.h"
#include "engine/scene/Notices.h"

#include <string>

class Tween;
class shake;

// What the receivers below get.
struct ShakeNotice : Notice {
  shake* sender = nullptr;
};

class shake : public Component {
 public:
  bool shakePosition = false, shakeRotate = false;
  float positionMagnitude = 0;  // units, for ShakeNow
  float rotationMagnitude = 0;  // degrees
  // These objects are called by name when the shaking is over.
  Ref<SceneObject> positionEventReceiver, rotationEventReceiver;
  std::string positionCallWhenFinished, rotationCallWhenFinished;
  bool shakeOnEnable = true;
  int iterations = 1;
  float duration = 1, startDelay = 1;  // seconds
  bool randomDelay = false;            // between these two, instead of startDelay
  Vec2 minMaxDelay{12, 35};
  float shakeNowDuration = 2;

  void Shake();
  void ShakeNow();
  void Stop();
  // The place and turn to come back to: those it has now.
  void setInitialValues();
  void RestoreInitialTransformSpecs();

  void OnEnabled() override;
  void OnDisabled() override { Stop(); }

 private:
  void Begin(Tween tween, Ref<SceneObject> shake::*receiver, std::string shake::*call);
  float Delay() const;

  Vec2 initialPosition_;
  float initialRotation_ = 0;
};
