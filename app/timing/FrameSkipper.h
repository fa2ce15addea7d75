#pragma once
// Work that need not be done in every frame: runs in the first frame and then in every Nth, of
// sixty a second: just as often on a slow device. Derive and override UpdateLogic, or add it to an
// object and set updateLogic.

#include "engine/scene/Component.h"

class FrameSkipper : public Component {
 public:
  Action updateLogic;  // after UpdateLogic
  int framesToSkip = 30;
  bool disableSkip = false;  // does nothing at all while set

  void OnUpdate() override;

 protected:
  virtual void UpdateLogic() {}

 private:
  float wait_ = 0;  // seconds until the next run
};
