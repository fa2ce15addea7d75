#pragma once
// A message without buttons, while the player joins or leaves a club. It closes when the awaited
// notice comes, when a request fails, and after 25 seconds in any case.

#include "app/NotificationCenter.h"
#include "social/clubs/LeaguesServerController.h"
#include "ui/popups/WGMessagePopup.h"

#include <string_view>

namespace KVQ::Social::Leagues {

class Wait_Window : public WGMessagePopup {
 public:
  void ShowError(std::string_view message, std::string_view title,
                 LeaguesNotifyType notificationType);
  void HideAndReset();

  void OnUpdateNotice(Notification& notice);
  void GiveUp();

 private:
  LeaguesNotifyType waitForNotificationtype = LeaguesNotifyType::IGNORE;
};

}  // namespace KVQ::Social::Leagues
