#pragma once
// The base of all panels around the slot: it hears the notices of a spin and calls the function of
// the same name. A notice reaches every component of an object, so an object carries one panel.

#include "engine/scene/Component.h"

struct Notification;

namespace Larderlux {

class ALDQUIController : public Component {
 public:
  void OnCreated() override;  // overrides call it first
  virtual void OnSpinStarted() {}
  virtual void OnSpinEnded() {}
  virtual void OnReelStopped(Notification&) {}  // with {"reel": 0 to 2}
  virtual void OnAllReelsStopped() {}
  virtual void OnSpinAmountUpdate() {}
  virtual void OnSpinBetUpdate() {}
  virtual void OnLevelUp() {}
};

}  // namespace Larderlux
