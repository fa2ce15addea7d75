/*
 * Fits objects to the screen's width over height, or to the canvas above them.
 * ScaleBasedOnAspectRatio looks at the ratio in OnUpdate, BasedOnResolution through OnStart, and
 * SetPreferredHeight at its start and after a resize.
 */
#include "common/screen/ScreenShape.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "engine/ui/layout/LayoutItem.h"

DESCRIBE(ScaleBasedOnAspectRatio, Component) {
  FIELDS(aspectRatioMin, aspectRatioMax, scaleToAtMin, scaleToAtMax, onlyUpdateOnce);
}
DESCRIBE(SetPreferredHeight, Component) {
  FIELDS(matchCanvasHeight, heightOffset);
}
DESCRIBE(PanelryDimensionChangeDetector, Component) {
  FIELDS(OnDimensionChange);
}

void ScaleBasedOnAspectRatio::OnUpdate() {
  const Vec2 screen = Screen::fit().pixels;
  const float part = (screen.x / screen.y - aspectRatioMin) / (aspectRatioMax - aspectRatioMin);
  object()->SetScale(Lerp(scaleToAtMin, scaleToAtMax, std::clamp(part, 0.f, 1.f)));
  if (onlyUpdateOnce) SceneObject::Destroy(this);
}

void BasedOnResolution::Modify() {
  const Vec2 screen = Screen::fit().pixels;
  // Whole hundredths can land right on a bound, and the strict tests below then pass them on:
  // 1600x1000 gives 160, which is not above 160 but above 150, so it ends in Apply16x10.
  const int hundredths = static_cast<int>(screen.x) * 100 / static_cast<int>(screen.y);
  if (hundredths > 170) return Apply16x9();
  if (hundredths > 160) return Apply17x10();
  if (hundredths > 150) return Apply16x10();
  if (hundredths > 133) return Apply3x2();
  Apply4x3();
}

void SetPreferredHeight::UpdateUI() {
  LayoutItem* const item = Get<LayoutItem>();
  const Canvas* const canvas = object()->GetAbove<Canvas>();
  if (matchCanvasHeight && item && canvas)
    item->SetHeight(canvas->object()->height() + heightOffset);
}
