#pragma once
// The game's own question whether it may send notifications, put before that of the device, which
// can be asked only once. To have been shown counts as seen.

#include "engine/scene/Component.h"

class Button;

class WGPushNotificationPrompt : public Component {
 public:
  Ref<Button> yesButton, noThanksButton;

  void OnCreated() override;

 private:
  void OnClickYes();
  void OnClickNoThanks();
};
