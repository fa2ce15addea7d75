#include "ui/tutorials/FtuxTooltip.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/localization/PanelryLocalizeComponent.h"
#include "ui/popups/DynamicToolTip.h"

#include <algorithm>

DESCRIBE(FtuxTooltip, Component) {
  REQUIRED(bubble, area);
  FIELDS(left, right, top, bottom);
}

void FtuxTooltip::SetText(std::string_view description) {
  bubble->text->SetText(description);
}

void FtuxTooltip::SetupButton(std::string_view text, const Action& action) {
  bubble->gotItGroup->SetActive(true);
  Label* const label = bubble->gotItButton->object()->GetBelow<Label>();
  label->SetText(text);
  // Or the translation of the bubble's usual caption would replace this one.
  if (auto* const usual = label->Get<PanelryLocalizeText>()) usual->key.clear();
  if (action) bubble->gotItButton->clicked.Set(action);
}

// How far the span has to move to lie within the limits. One that is too long moves by what is
// missing at both ends.
static float WayInside(float low, float high, float lowest, float highest) {
  return std::max(0.f, lowest - low) - std::max(0.f, high - highest);
}

void FtuxTooltip::Reposition(Vec2 worldPos, Vec2 anchoredOffset) {
  constexpr float kTail = 30, kTailReach = 0.4f;  // of the box's width, from its middle
  SceneObject& box = *bubble->box;
  bubble->object()->SetWorldPosition(worldPos);
  box.SetPosition({0, box.height() / 2 + kTail});

  const Rect limits = area->worldRect(), place = box.worldRect();
  const Vec2 inside{
      WayInside(place.left(), place.right(), limits.left() + left, limits.right() - right),
      WayInside(place.bottom(), place.top(), limits.bottom() + bottom, limits.top() - top)};
  box.SetPosition(box.position() + inside + anchoredOffset);

  const Vec2 middle = box.position();
  const float reach = kTailReach * box.width();
  bubble->pick->SetPosition(
      {std::clamp(0.f, middle.x - reach, middle.x + reach), middle.y - box.height() / 2});
}
