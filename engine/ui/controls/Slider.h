#pragma once
// A value on a track, set by pressing or dragging anywhere on it.

#include "engine/ui/controls/Control.h"
#include "engine/ui/touch/Pointer.h"

class Slider : public Control, public PressHandler, public DragHandler {
 public:
  float value() const { return value_; }
  void SetValue(float value);  // tells `changed` if it did
  void SetValueQuietly(float value);
  float min() const { return min_; }
  float max() const { return max_; }
  void SetRange(float min, float max);

  Event<float> changed;
  bool whole = false;  // whole numbers only
  // Both lie on the track, which is their parent: the fill reaches from its left end to the value,
  // the handle is centred there.
  Ref<SceneObject> fill, handle;

  void OnCreated() override { SetValueQuietly(value_); }
  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerUp(const Pointer& pointer) override;
  bool WantsDrag(const Pointer& pointer) const override;
  void OnDrag(const Pointer& pointer) override;

 private:
  static const bool described_;
  void Follow(const Pointer& pointer);

  float value_ = 0, min_ = 0, max_ = 1;
  float before_ = 0;  // the press
};
