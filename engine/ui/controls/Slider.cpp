/*
 * Turns the place of a pointer on the track into a value, and shows the value through the anchors
 * of fill and handle. SetValueQuietly() rounds, clamps and moves both, and SetValue() adds the
 * event. A press notes the value before it, so that OnPointerUp() can put it back.
 */
#include "engine/ui/controls/Slider.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <algorithm>
#include <cmath>

const bool Slider::described_ = [] {
  Describe<Slider, Control>("Slider")
      .Field("value", &Slider::value_)
      .Field("min", &Slider::min_)
      .Field("max", &Slider::max_)
      .Field("whole", &Slider::whole)
      .Field("fill", &Slider::fill)
      .Field("handle", &Slider::handle)
      .Field("changed", &Slider::changed);
  return true;
}();

void Slider::SetValue(float value) {
  const float before = value_;
  SetValueQuietly(value);
  if (value_ != before) changed(value_);
}

void Slider::SetValueQuietly(float value) {
  // std::clamp needs its limits in order, so a `max_` below `min_` counts as `min_`.
  value_ = std::clamp(whole ? std::round(value) : value, min_, std::max(min_, max_));
  const float part = max_ > min_ ? (value_ - min_) / (max_ - min_) : 0;
  if (fill) fill->SetAnchors({0, fill->anchorMin().y}, {part, fill->anchorMax().y});
  if (handle) handle->SetAnchors({part, handle->anchorMin().y}, {part, handle->anchorMax().y});
}

void Slider::SetRange(float min, float max) {
  min_ = min;
  max_ = max;
  // Moves fill and handle even if the value stays: 5 goes from the half to a quarter when 0 to 10
  // becomes 0 to 20.
  SetValue(value_);
}

void Slider::OnPointerDown(const Pointer& pointer) {
  before_ = value_;
  Follow(pointer);
}

// Without a drag of its own, a press that moved away was the beginning of a scroll.
void Slider::OnPointerUp(const Pointer& pointer) {
  if (pointer.down() && answers()) SetValue(before_);
}

bool Slider::WantsDrag(const Pointer& pointer) const {
  const Vec2 way = pointer.position - pointer.pressedAt;
  return answers() && std::abs(way.x) >= std::abs(way.y);
}

void Slider::OnDrag(const Pointer& pointer) {
  Follow(pointer);
}

void Slider::Follow(const Pointer& pointer) {
  if (!answers()) return;
  const SceneObject* const part = handle ? handle.get() : fill.get();
  // The same parent that the anchors refer to, or the slider's own object if there is neither
  // handle nor fill.
  const SceneObject* const track = part && part->parent() ? part->parent() : object();
  const Rect rect = track->rect();
  if (rect.w <= 0) return;
  // On a track from -100 with a width of 200, a finger at 50 gives 0.75, which is 7.5 in a range
  // from 0 to 10.
  const float at = (track->FromWorld(pointer.position).x - rect.x) / rect.w;
  SetValue(min_ + std::clamp(at, 0.f, 1.f) * (max_ - min_));
}
