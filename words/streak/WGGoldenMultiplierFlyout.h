#pragma once
// Invites to buy a multiplier: a bubble beside its counter, for five seconds.

#include "ui/windows/Popup.h"

class WGGoldenMultiplierFlyout : public Popup {
 public:
  Ref<SceneObject> completeFlyout;
  Ref<Label> completeText;

  void PlayCompleteFlyout() { playingAnimation = true; }  // as soon as it is on the screen
  void OnTouched();                                       // leads to buying

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine Show();
  void Hide() { Close(); }

  bool playingAnimation = false;
  Ref<SceneObject> uiButton;
};
