#pragma once
// How the design space (1080 x 1920 units, y up, origin at its lower left corner) lies on a real
// screen. The design space always shows whole and centred; screens of another shape show more
// around it. Layout reads the rectangles, input turns pixels into units with it.

#include "engine/data/Geometry.h"

// Pixels that the system covers at each edge.
struct ScreenInsets {
  float left = 0, bottom = 0, right = 0, top = 0;
  constexpr bool operator==(const ScreenInsets&) const = default;
};

struct ScreenFit {
  static constexpr Vec2 kDesignSize{1080, 1920};

  float scale = 1;                 // pixels a unit
  Vec2 pixels = kDesignSize;       // of the whole screen
  Rect visible{0, 0, 1080, 1920};  // all that can be seen, in design units
  Rect safe{0, 0, 1080, 1920};     // without notch, rounded corners and system bars

  static ScreenFit For(Vec2 pixels, const ScreenInsets& insets = {}, Vec2 design = kDesignSize);

  // Pixels count from the upper left corner.
  Matrix ToPixels() const;
  Vec2 ToDesign(Vec2 pixel) const;
  bool operator==(const ScreenFit&) const = default;
};
