#pragma once
// Fades the FadeGroup beside it when it appears, with each scene, or once the game's screens are
// ready.

#include "app/SceneType.h"
#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

class PanelryFadeCanvasGroup : public Component {
 public:
  float fadeFrom = 0, fadeTo = 1;
  float duration = 1, delay = 0;  // seconds
  bool runOnce = false;
  bool runOnEnable = true;
  bool doOnDeferredDataReady = false;  // when the screens are ready, and with each scene after that
  bool alwaysRunOnSceneLoad = false;
  bool setInterativeOnComplete = false;
  bool setBlockRayCastOnComplete = false;

  void Execute();

  void OnCreated() override;
  void OnEnabled() override {
    if (runOnEnable) Execute();
  }
  void OnDestroyed() override;

 protected:
  virtual void SceneLoaded(SceneType type);
  virtual void OnCompletedTween();

 private:
  void Fade();

  bool ranAlready = false;
  Ref<FadeGroup> canvasGroup;
  Tween fadeTweener;
};
