#pragma once
// Nothing opens this window yet. A small panel that offers to tell the social network of an
// achievement, after logging in if need be. Whoever wants it puts the template
// "social/network/ShareAchievement" on a screen.

#include "engine/scene/Component.h"

struct Notification;

class ShareFacebookAchievementPopup : public Component {
 public:
  void ShareClicked();
  void ResetAndClose();
  void OnFacebookPluginUpdate(Notification& update);

  void OnCreated() override;

 private:
  bool fbTriggered = false;  // the next answer of the network is to this panel
};
