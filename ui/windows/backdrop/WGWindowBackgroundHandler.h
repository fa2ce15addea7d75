#pragma once
// The layer behind the window that a manager shows: dark, a vignette, a blur, or just something
// that keeps touches from the screen below. From one window to the next it changes without a flash;
// only the first window fades it in and the last one fades it out.

#include "engine/data/Names.h"
#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

class KVQWindowSetting;

enum class WGWindowBackgroundType {
  UNBLOCKED,  // none at all
  DARKEN,
  VIGNETTE,
  VIGNETTE_DARK,
  INVISIBLE,  // only keeps touches away
  BLUR_TRANSLUCENT,
  EXCLUSIVE,  // nothing either: the window covers all, and the screens below may rest
  BLUR_EXCLUSIVE,
};
ENUM_NAMES(WGWindowBackgroundType, UNBLOCKED, DARKEN, VIGNETTE, VIGNETTE_DARK, INVISIBLE,
           BLUR_TRANSLUCENT, EXCLUSIVE, BLUR_EXCLUSIVE)

class WGWindowBackgroundHandler : public Component {
 public:
  using Type = WGWindowBackgroundType;

  Ref<FadeGroup> alphaCanvas;                                             // the layer
  Ref<SceneObject> bg_darken, bg_vignette, bg_vignette_dark, bg_blurred;  // its pictures
  float fadeDuration = 0.3f;

  void HandleWindowShowing(const KVQWindowSetting* setting);  // may be none
  void CloseBackgrounds() { SetState(Type::UNBLOCKED); }
  void SetDarkenedBackgroundAlpha(float alpha);
  void SetState(Type next);
  Type currentState() const { return currentState_; }  // Nothing calls this yet.

 private:
  void ActivateBackgroundType(Type type);
  void FadeTo(float alpha);

  Type currentState_ = Type::UNBLOCKED;
  Tween fadingTween_;
};
