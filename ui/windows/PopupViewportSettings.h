#pragma once
// The part of the screen in which a popup or tooltip may stand, in fractions of the screen.

struct PopupViewportSettings {
  float minX = 0, maxX = 1, minY = 0, maxY = 1;
};
