#pragma once
// What happens at the slot machine, for events that derive from this beside WGEventHandler.

struct Notification;

class SlotListener {
 public:
  virtual void OnSpinStarted() {}
  virtual void OnSpinEnded() {}
  virtual void OnReelStopped(Notification&) {}
  virtual void OnAllReelsStopped() {}
  virtual void OnSpinAmountUpdate() {}
  virtual void OnSpinBetUpdate() {}

 protected:
  ~SlotListener() = default;
};
