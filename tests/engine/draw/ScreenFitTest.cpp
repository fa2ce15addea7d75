/*
 * Checks how the design of 1080 x 1920 is fitted into windows of other shapes: the smaller of the
 * two ratios is the scale, and the room left over is shared equally by both sides.
 */
#include "engine/draw/ScreenFit.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(const Rect& a, const Rect& b) {
  for (const auto part : {&Rect::x, &Rect::y, &Rect::w, &Rect::h})
    EXPECT_NEAR(a.*part, b.*part, 0.01);
}

TEST(ScreenFit, ShowsTheWholeDesignOnEveryShape) {
  struct Case {
    const char* name;
    Vec2 pixels;
    ScreenInsets insets;
    float scale;
    Rect visible, safe;
  };
  // For 540 x 1200 the scale is min(0.5, 0.625), so 2400 units are visible and 240 lie below the
  // design. The insets are pixels: 20 below and 50 above take 40 and 100 units, which leaves 2260.
  const Case cases[] = {
      {"9:16", {1080, 1920}, {}, 1, {0, 0, 1080, 1920}, {0, 0, 1080, 1920}},
      {"9:20 with a notch and a bar",
       {540, 1200},
       {0, 20, 0, 50},
       0.5f,
       {0, -240, 1080, 2400},
       {0, -200, 1080, 2260}},
      {"3:4", {1440, 1920}, {}, 1, {-180, 0, 1440, 1920}, {-180, 0, 1440, 1920}},
      {"lying, notch at the left",
       {1920, 960},
       {100, 0, 0, 0},
       0.5f,
       {-1380, 0, 3840, 1920},
       {-1180, 0, 3640, 1920}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    const ScreenFit fit = ScreenFit::For(c.pixels, c.insets);
    EXPECT_FLOAT_EQ(fit.scale, c.scale);
    ExpectNear(fit.visible, c.visible);
    ExpectNear(fit.safe, c.safe);
    // The middle stays the middle, and input finds its way back.
    const Vec2 middle = fit.ToPixels().Apply({540, 960});
    EXPECT_LT(middle.DistanceTo(c.pixels * 0.5f), 0.01f);
    EXPECT_LT(fit.ToDesign(fit.ToPixels().Apply({100, 1800})).DistanceTo({100, 1800}), 0.01f);
  }
}

TEST(ScreenFit, AMinimisedWindowGivesNumbers) {
  // Without a lower limit the scale would be 0, and the visible size a division by it.
  const ScreenFit fit = ScreenFit::For({0, 0});
  EXPECT_GT(fit.scale, 0);
  EXPECT_TRUE(std::isfinite(fit.visible.w));
}

}  // namespace
