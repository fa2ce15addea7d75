/*
 * Lays one coloured graphic over the screen and has it catch touches while it is on. Both toggles
 * go through Show, which sets touch at once and the colour either at once or by a tween.
 */
#include "ui/themes/ScreenOverlay.h"

#include "app/SceneManagers.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Graphic.h"

DESCRIBE(ScreenOverlay, Component) {
  REQUIRED(screenBlocker);
}

static const SceneManagers::Entry screenOverlayManager(
    kAllGames, "ScreenOverlay", {SceneType::Lobby, SceneType::Game, SceneType::Special}, 90,
    [](SceneObject& object) {
      object.Stretch();
      Resources::Make("ui/themes/ScreenOverlay", &object);
    });

void ScreenOverlay::InitKestrelSingleton() {
  SetColor({0, 0, 0, 0});
  screenBlocker->SetTouch(false);
  screenBlocker->object()->SetActive(true);
}

void ScreenOverlay::ToggleDarkener(bool state, bool animated, float duration) {
  Show(state, {0, 0, 0, state ? 0.78f : 0}, animated, duration);
}

void ScreenOverlay::ToggleWhiteout(bool state, bool animated, float duration) {
  // Only alpha drops to 0 when switching off, so the white thins out without passing through grey.
  Show(state, {1, 1, 1, state ? 1.f : 0}, animated, duration);
}

void ScreenOverlay::Show(bool state, const Color& color, bool animated, float duration) {
  screenBlocker->SetTouch(state);
  if (!animated) return SetColor(color);
  // A tint still running from an earlier toggle would compete with the new one for the colour.
  Tween::KillAll(screenBlocker->object());
  Tween::Tint(screenBlocker->object(), color, duration);
}

void ScreenOverlay::SetColor(const Color& color) {
  Tween::KillAll(screenBlocker->object());
  screenBlocker->SetColor(color);
}
