#pragma once
// From a place that the game's camera sees to the one at the same spot of the screen for the camera
// of the popups, and back: tutorial hands in a window point at tiles on the board this way.

#include "engine/ui/Camera.h"

enum class ScreenCastMode { PopupToGame, GameToPopup };

class ScreenCast {
 public:
  static Vec2 GetObjectPosition(ScreenCastMode mode, Vec2 worldPosition);

  // Set by those who have them. Without one, the whole screen is seen as it is.
  static Ref<Camera> gameCamera, popupCamera;
};
