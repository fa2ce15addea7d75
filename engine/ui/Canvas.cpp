/*
 * Puts a canvas's visibility and order into the state that its descendants inherit.
 */
#include "engine/ui/Canvas.h"

#include "engine/scene/Type.h"

const bool Canvas::described_ = [] {
  Describe<Canvas>("Canvas").Field("order", &Canvas::order_).Field("visible", &Canvas::visible_);
  return true;
}();

void Canvas::Apply(DrawState& state) const {
  state.visible = visible_;
  // Order 0 keeps the inherited order and clip.
  if (order_ == 0) return;
  state.order = order_;
  state.clip = -1;
}
