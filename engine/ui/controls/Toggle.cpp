/*
 * Flips a stored state and shows it through the looks and the knob. Turning on a toggle that has a
 * group first turns off the others; SetOn leaves the storing and showing to SetOnQuietly, then
 * tells `changed`.
 */
#include "engine/ui/controls/Toggle.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"

#include <cmath>

const bool Toggle::described_ = [] {
  Describe<Toggle, Button>("Toggle")
      .Field("on", &Toggle::on_)
      .Field("changed", &Toggle::changed)
      .Field("knob", &Toggle::knob)
      .Field("onLook", &Toggle::onLook)
      .Field("offLook", &Toggle::offLook)
      .Field("group", &Toggle::group);
  return true;
}();

void Toggle::Click() {
  Button::Click();
  // In a group, clicking the toggle that is on changes nothing, so one choice remains.
  if (!on_ || !group) SetOn(!on_);
}

void Toggle::SetOn(bool on) {
  if (on == on_) return;
  if (on) {
    // The others report off before this one reports on. They go through SetOn, since SetOnQuietly
    // would leave their listeners untold.
    for (Toggle* other : OthersOn()) other->SetOn(false);
  }
  SetOnQuietly(on);
  changed(on);
}

void Toggle::SetOnQuietly(bool on) {
  if (on == on_) return;
  if (on) {
    for (Toggle* other : OthersOn()) other->SetOnQuietly(false);
  }
  on_ = on;
  Show(running());
}

std::vector<Toggle*> Toggle::OthersOn() const {
  std::vector<Toggle*> others;
  if (group) others = group->GetAllBelow<Toggle>(true);
  // Toggles below the same object that name a different group are left alone.
  std::erase_if(others, [this](const Toggle* other) {
    return other == this || other->group != group || !other->on_;
  });
  return others;
}

void Toggle::Show(bool slide) {
  if (onLook) onLook->SetActive(on_);
  if (offLook) offLook->SetActive(!on_);
  if (!knob) return;
  const float side = std::abs(knob->anchored().x) * (on_ ? 1 : -1);
  Tween::KillAll(knob, "slide");
  if (slide) {
    Tween::AnchoredX(knob, side, 0.12f).SetName("slide").InRealTime();
  } else {
    knob->SetAnchored({side, knob->anchored().y});
  }
}
