#include "social/clubscreens/scene/Wait_Window.h"

#include "engine/scene/Type.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"

namespace KVQ::Social::Leagues {

using This = Wait_Window;
using enum LeaguesNotifyType;

static const auto described = Describe<This, WGMessagePopup>("Wait_Window")
                                  .Function("OnDataUpdate", &This::OnUpdateNotice)
                                  .Function("OnGuildMembersUpdate", &This::OnUpdateNotice)
                                  .Function("OnMyGuildUpdate", &This::OnUpdateNotice)
                                  .Function("OnMyProfileUpdate", &This::OnUpdateNotice)
                                  .Function(LeaguesManager::kErrorShown, &This::HideAndReset)
                                  .Function(LeaguesManager::kRequestFailed, &This::GiveUp);

// It listens from here on, as the answer may come before the window is seen.
void This::ShowError(std::string_view message, std::string_view title,
                     LeaguesNotifyType notificationType) {
  constexpr float kPatience = 25;  // seconds
  SetupMessage(title, message, {false, false}, {"", ""});
  waitForNotificationtype = notificationType;
  Observe(this, {OnDataUpdate, OnGuildMembersUpdate, OnMyGuildUpdate, OnMyProfileUpdate});
  NotificationCenter::DefaultCenter()->AddObserver(this, LeaguesManager::kErrorShown);
  NotificationCenter::DefaultCenter()->AddObserver(this, LeaguesManager::kRequestFailed);
  After(kPatience, "Patience", {this, &This::GiveUp});
}

void This::OnUpdateNotice(Notification& notice) {
  if (notice.name == ToText(waitForNotificationtype)) HideAndReset();
}

// Unless an error window has ended the wait already, and explains.
void This::GiveUp() {
  if (waitForNotificationtype != IGNORE) TellOfFailure();
  HideAndReset();
}

void This::HideAndReset() {
  waitForNotificationtype = IGNORE;
  Close();
}

}  // namespace KVQ::Social::Leagues
