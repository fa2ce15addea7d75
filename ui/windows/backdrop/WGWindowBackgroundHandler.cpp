/*
 * Turns a window's setting into a state of the background layer and moves the layer there.
 * HandleWindowShowing picks the state, SetState decides between a fade and an immediate change,
 * and ActivateBackgroundType shows the matching picture. The alpha of the whole layer and the
 * alpha of the dark picture are separate: fades touch only the first.
 */
#include "ui/windows/backdrop/WGWindowBackgroundHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/support/CompanyDevices.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Graphic.h"
#include "ui/windows/KVQWindowSetting.h"

DESCRIBE(WGWindowBackgroundHandler, Component) {
  REQUIRED(alphaCanvas, bg_darken, bg_vignette, bg_vignette_dark, bg_blurred);
  FIELDS(fadeDuration);
}

void WGWindowBackgroundHandler::HandleWindowShowing(const KVQWindowSetting* setting) {
  const bool canBlur = !CompanyDevices::isLowEndDevice();
  // Without a setting, or with a translucent blur on a low-end device, the background is dark with
  // the manager's alpha. A setting that asks for DARKEN itself keeps the alpha set last.
  if (!setting || (setting->backgroundType == Type::BLUR_TRANSLUCENT && !canBlur)) {
    SetDarkenedBackgroundAlpha(MetaGame().WindowManagerBackgroundAlpha());
    SetState(Type::DARKEN);
  } else if (setting->backgroundType == Type::BLUR_EXCLUSIVE && !canBlur) {
    SetState(Type::EXCLUSIVE);
  } else {
    SetState(setting->backgroundType);
  }
}

void WGWindowBackgroundHandler::SetDarkenedBackgroundAlpha(float alpha) {
  constexpr float kNothing = 1e-4f;
  auto* const image = bg_darken->Get<Graphic>();
  image->SetEnabled(alpha > kNothing);
  if (image->enabled()) image->SetColor(image->color().WithAlpha(alpha));
}

// From picture to picture the layer stays as it is; coming back while it fades out, it brightens no
// further.
void WGWindowBackgroundHandler::SetState(Type next) {
  if (next == currentState_) return;
  currentState_ = next;
  // A fade-out still under way would otherwise go on against the new state.
  fadingTween_.Kill();

  SceneObject& layer = *alphaCanvas->object();
  if (next == Type::EXCLUSIVE) {
    // The layer stays active but transparent, and its pictures are left as they were.
    alphaCanvas->SetAlpha(0);
    layer.SetActive(true);
  } else if (next != Type::UNBLOCKED && next != Type::INVISIBLE) {
    ActivateBackgroundType(next);
    layer.SetActive(true);
    FadeTo(1);
  } else if (alphaCanvas->alpha() > 0) {
    FadeTo(0);
    // The picture has to stay until the fade ends, or it would vanish at once. Only then does
    // UNBLOCKED deactivate the layer, while INVISIBLE leaves it active.
    fadingTween_.OnComplete(this, [this, next] { ActivateBackgroundType(next); });
  } else {
    ActivateBackgroundType(next);
  }
}

void WGWindowBackgroundHandler::FadeTo(float alpha) {
  fadingTween_ = Tween::Alpha(alphaCanvas->object(), alpha, fadeDuration).InRealTime();
}

void WGWindowBackgroundHandler::ActivateBackgroundType(Type type) {
  bg_darken->SetActive(type == Type::DARKEN);
  bg_vignette->SetActive(type == Type::VIGNETTE);
  bg_vignette_dark->SetActive(type == Type::VIGNETTE_DARK);
  bg_blurred->SetActive(type == Type::BLUR_TRANSLUCENT || type == Type::BLUR_EXCLUSIVE);
  if (type == Type::UNBLOCKED || type == Type::INVISIBLE)
    alphaCanvas->object()->SetActive(type == Type::INVISIBLE);
}
