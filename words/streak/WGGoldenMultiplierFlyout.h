#pragma once
// Invites to buy a multiplier: a bubble beside its counter, for five seconds.

#include "engine/scene/Component.h"

class Label;

class WGGoldenMultiplierFlyout : public Component {
 public:
  Ref<SceneObject> completeFlyout;
  Ref<Label> completeText;

  void PlayCompleteFlyout();  // as soon as it is on the screen
  void OnTouched();           // leads to buying

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine Show();
  void Hide();

  bool playingAnimation = false;
  Ref<SceneObject> uiButton;
};
