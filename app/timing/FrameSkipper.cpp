#include "app/timing/FrameSkipper.h"

#include "engine/scene/Type.h"

DESCRIBE(FrameSkipper, Component) {
  FIELDS(framesToSkip, disableSkip);
}

void FrameSkipper::OnUpdate() {
  if (disableSkip) return;
  if (frameSkipper++ % std::max(framesToSkip, 1) != 0) return;
  frameSkipper = 1;
  UpdateLogic();
  updateLogic();
}
