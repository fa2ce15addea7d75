#pragma once
// Nothing uses this yet. From a place that the game's camera sees to the one at the same spot of
// the screen for the camera of the popups, and back.

#include "engine/ui/Camera.h"

enum class ScreenCastMode { PopupToGame, GameToPopup };

class ScreenCast {
 public:
  static Vec2 GetObjectPosition(ScreenCastMode mode, Vec2 worldPosition);

  // Set by those who have them. Without one, the whole screen is seen as it is.
  static Ref<Camera> gameCamera, popupCamera;
};
