#pragma once
// The game's own question whether it may send notifications, put before that of the device, which
// can be asked only once. To have been shown counts as seen.

#include "ui/windows/Popup.h"

class WGPushNotificationPrompt : public Popup {
 public:
  Ref<Button> yesButton, noThanksButton;

  void OnCreated() override;

 private:
  void OnClickYes();
  void OnClickNoThanks() { Close(); }
};
