#include "app/timing/FrameSkipper.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(FrameSkipper, Component) {
  FIELDS(framesToSkip, disableSkip);
}

void FrameSkipper::OnUpdate() {
  if (disableSkip) return;
  constexpr float kFrame = 1.f / 60;
  wait_ -= Time::realDelta();
  if (wait_ > kTimeSlack) return;
  wait_ = static_cast<float>(framesToSkip) * kFrame;
  UpdateLogic();
  updateLogic();
}
