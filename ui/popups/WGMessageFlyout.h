#pragma once
// A short notice at the top of the game that needs no answer. It slides in, stays a few seconds,
// and leaves at once when the player goes on playing.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

#include <string_view>

class WGMessageFlyout : public Component, public PressHandler {
 public:
  Ref<SceneObject> flyoutParent;  // slides; stands in the template where it comes from
  Ref<Label> flyoutText;
  float displayDuration = 3;  // seconds

  static void Tell(std::string_view message);
  void SetupMessage(std::string_view message, float displaySeconds, Action startAction = {});
  void ProgressAnim();

  void OnCreated() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnPointerDown(const Pointer&) override { OnDisplayComplete(); }

 private:
  Routine Display();
  void OnDisplayComplete();

  Action onStartAction;
  bool playingAnimation = false, showing = false;
};
