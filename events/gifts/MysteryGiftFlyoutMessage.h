#pragma once
// The promise of the mystery gift: a line that drops in at the top of a level and leaves by itself.

#include "app/KestrelSingleton.h"

class MysteryGiftFlyoutMessage : public KestrelSingleton<MysteryGiftFlyoutMessage> {
 public:
  Ref<SceneObject> message_group;
  Ref<Label> message_text;
  bool isMessageShowing = false;

  bool ShowMessage(std::string_view text);  // false while another one shows

  void OnStart() override;

 private:
  Routine FlyInAndOut();
};
