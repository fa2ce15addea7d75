/*
 * Keeps a control's look in step with its switch: going off stores the graphic's colour and tints
 * it, going on puts the stored colour back.
 */
#include "engine/ui/controls/Control.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"

const bool Control::described_ = [] {
  Describe<Control>("Control")
      .Field("interactable", &Control::interactable_)
      .Field("target", &Control::target)
      .Field("disabledColor", &Control::disabledColor)
      .Field("dimmed", &Control::dimmed_)
      .Field("undimmed", &Control::undimmed_);
  return true;
}();

void Control::SetInteractable(bool interactable) {
  interactable_ = interactable;
  ShowState();
}

bool Control::answers() const {
  return interactable_ && running() && FadeGroup::TakesInput(object());
}

void Control::ShowState() {
  Graphic* const graphic = target ? target.get() : Get<Graphic>();
  // Nothing happens when the look fits already. Otherwise a second call while off would store the
  // tinted colour as `undimmed_`.
  if (!graphic || dimmed_ == !interactable_) return;
  dimmed_ = !interactable_;
  if (dimmed_) undimmed_ = graphic->color();
  graphic->SetColor(dimmed_ ? undimmed_ * disabledColor : undimmed_);
}
