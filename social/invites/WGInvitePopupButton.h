#pragma once
// The lobby's way to the invitation window. In games with chests it shows how full the next one is.

#include "common/controls/MyButton.h"

class ExtraProgress;

class WGInvitePopupButton : public MyButton {
 public:
  Ref<ExtraProgress> tierProgression;
  Ref<Label> invitesProgressionText;  // on the bar
  Ref<SceneObject> notificationIcon, completedGroup;

  void OnButtonClick() override;
  void OnInvitesReady();
  void OnDeferredReady();

  void OnStart() override;
};
