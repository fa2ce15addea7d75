/*
 * Scales and centres the object when enabled and at each screen change until disabled. An object
 * without width or height is left alone, since the scale divides by both.
 */
#include "engine/ui/layout/FitScreen.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

DESCRIBE(FitScreen) {
  FIELDS(mode);
}

void FitScreen::OnEnabled() {
  Screen::resized.AddOnce(this, &FitScreen::Fit);
  Fit();
}

void FitScreen::OnDisabled() {
  Screen::resized.Remove(this);
}

void FitScreen::Fit() {
  const Vec2 size = object()->size(), screen = Screen::visible().size();
  if (size.x <= 0 || size.y <= 0) return;
  const float x = screen.x / size.x, y = screen.y / size.y;
  const float scale = mode == FitMode::Cover ? y : std::min(x, y);
  object()->SetScale(scale);
  object()->SetAnchor({0.5f, 0.5f});
  // Makes up for an off-centre pivot: at pivot y 0, height 1000 and scale 1, it moves down by 500.
  object()->SetAnchored((object()->pivot() - Vec2{0.5f, 0.5f}) * size * scale);
}
