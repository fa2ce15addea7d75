/*
 * Tells whether a tap could now reach a control: input must be on, the control must answer, and at
 * least one of five points, its centre and those halfway to each edge, must hit it or something
 * below it.
 */
#include "engine/ui/touch/Reach.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/touch/Input.h"

#include <algorithm>
#include <array>

bool IsInReach(const Control& control) {
  if (!Input::on() || !control.answers()) return false;
  const Rect place = control.object()->worldRect();
  const Vec2 middle = place.centre(), aside{place.w / 4, 0}, up{0, place.h / 4};
  return std::ranges::any_of(
      std::array{middle, middle - aside, middle + aside, middle - up, middle + up}, [&](Vec2 at) {
        const Graphic* const hit = Screen::Hit(at);
        return hit && (hit->object() == control.object() || hit->object()->IsBelow(control.object()));
      });
}
