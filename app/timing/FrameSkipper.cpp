#include "app/timing/FrameSkipper.h"

#include "engine/scene/Type.h"

static const auto described = Describe<FrameSkipper, Component>("FrameSkipper")
                                  .Field("framesToSkip", &FrameSkipper::framesToSkip)
                                  .Field("disableSkip", &FrameSkipper::disableSkip);

void FrameSkipper::OnUpdate() {
  if (disableSkip) return;
  if (frameSkipper++ % std::max(framesToSkip, 1) != 0) return;
  frameSkipper = 1;
  UpdateLogic();
  updateLogic();
}
