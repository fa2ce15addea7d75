/*
 * Works out the design area and the visible area from the screen's shape, and does so again when
 * an update finds that the pixels have changed.
 */
#include "common/screen/CCamera.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

DESCRIBE(CCamera, Component) {
  FIELDS(landscape, minWidth, minHeight, maxWidth, maxHeight);
}

void CCamera::OnUpdate() {
  if (Screen::fit().pixels != screen_) UpdateCamera();
}

// Shapes are widths over heights.
void CCamera::UpdateCamera() {
  screen_ = Screen::fit().pixels;
  const auto [lowWidth, highWidth] = std::minmax(minWidth, maxWidth);
  const auto [lowHeight, highHeight] = std::minmax(minHeight, maxHeight);
  const float narrowest = landscape ? minWidth / lowHeight : lowWidth / maxHeight;
  const float widest = landscape ? maxWidth / highHeight : highWidth / minHeight;
  const float screen = screen_.x / screen_.y;
  // Keeps the screen's shape within the two limits. With the default sizes both are 0.5625, giving
  // halves of 540 and 960.
  const float design = std::max(narrowest, std::min(screen, widest));

  if (minWidth == maxWidth) {
    width_ = minWidth / 2;
    height_ = width_ / design;
  } else {
    height_ = minHeight / 2;
    width_ = height_ * design;
  }
  // On a screen narrower than the design allows, the whole width stays in sight.
  const float half = screen < narrowest ? width_ / screen : height_;
  seen_ = Vec2{screen, 1} * (half * 2);
  object()->SetSize(seen_);
  onScreenSizeChanged();
}
