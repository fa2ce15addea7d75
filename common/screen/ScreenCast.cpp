/*
 * Carries a position from one camera's world to the other's by way of the screen; a camera that is
 * not set leaves its step out.
 */
#include "common/screen/ScreenCast.h"

Ref<Camera> ScreenCast::gameCamera, ScreenCast::popupCamera;

Vec2 ScreenCast::GetObjectPosition(ScreenCastMode mode, Vec2 worldPosition) {
  const bool toGame = mode == ScreenCastMode::PopupToGame;
  const Camera* const from = toGame ? popupCamera : gameCamera;
  const Camera* const to = toGame ? gameCamera : popupCamera;
  const Vec2 onScreen = from ? from->ToScreen(worldPosition) : worldPosition;
  return to ? to->ToWorld(onScreen) : onScreen;
}
