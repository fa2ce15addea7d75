/*
 * Scales the design space by the tighter side of the screen and derives the visible and safe
 * rectangles from that.
 */
#include "engine/draw/ScreenFit.h"

ScreenFit ScreenFit::For(Vec2 pixels, const ScreenInsets& insets, Vec2 design) {
  ScreenFit fit;
  // A minimised window has no pixels at all.
  fit.pixels = {std::max(pixels.x, 1.f), std::max(pixels.y, 1.f)};
  // At 1080 x 2400 pixels this is min(1, 1.25) = 1, so `visible` starts at y = -240 and is 2400
  // high.
  fit.scale = std::min(fit.pixels.x / design.x, fit.pixels.y / design.y);

  const Vec2 size = fit.pixels / fit.scale;
  const Vec2 corner = (design - size) * 0.5f;
  fit.visible = {corner.x, corner.y, size.x, size.y};

  const float left = insets.left / fit.scale, bottom = insets.bottom / fit.scale;
  const float right = insets.right / fit.scale, top = insets.top / fit.scale;
  fit.safe = {corner.x + left, corner.y + bottom, std::max(size.x - left - right, 0.f),
              std::max(size.y - bottom - top, 0.f)};
  return fit;
}

Matrix ScreenFit::ToPixels() const {
  // The negative scale flips y, as pixels count downwards.
  return {scale, 0, 0, -scale, -visible.x * scale, visible.top() * scale};
}

Vec2 ScreenFit::ToDesign(Vec2 pixel) const {
  return {visible.x + pixel.x / scale, visible.top() - pixel.y / scale};
}
