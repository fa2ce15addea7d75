/*
 * Holds a message up until one awaited notice ends it. ShowError records which notice that is and
 * starts listening; a match or a shown error closes the window quietly, while a failed request or
 * the timeout goes through GiveUp, which may first tell the player why. The shared state is
 * waitForNotificationtype, where IGNORE means that the wait is over.
 */
#include "social/clubscreens/scene/Wait_Window.h"

#include "engine/scene/Type.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "ui/popups/WGMessageFlyout.h"

namespace KVQ::Social::Leagues {

using enum LeaguesNotifyType;

DESCRIBE(Wait_Window, WGMessagePopup) {
  Function("OnDataUpdate", &Wait_Window::OnUpdateNotice);
  Function("OnGuildMembersUpdate", &Wait_Window::OnUpdateNotice);
  Function("OnMyGuildUpdate", &Wait_Window::OnUpdateNotice);
  Function("OnMyProfileUpdate", &Wait_Window::OnUpdateNotice);
  Function(LeaguesManager::kErrorShown, &Wait_Window::HideAndReset);
  Function(LeaguesManager::kRequestFailed, &Wait_Window::GiveUp);
}

// It listens from here on, as the answer may come before the window is seen.
void Wait_Window::ShowError(std::string_view message, std::string_view title,
                            LeaguesNotifyType notificationType) {
  constexpr float kPatience = 25;  // seconds
  SetupMessage(title, message, {false, false}, {"", ""});
  waitForNotificationtype = notificationType;
  Observe(this, {OnDataUpdate, OnGuildMembersUpdate, OnMyGuildUpdate, OnMyProfileUpdate});
  NotificationCenter::DefaultCenter()->AddObserver(this, LeaguesManager::kErrorShown);
  NotificationCenter::DefaultCenter()->AddObserver(this, LeaguesManager::kRequestFailed);
  After(kPatience, "Patience", {this, &Wait_Window::GiveUp});
}

void Wait_Window::OnUpdateNotice(Notification& notice) {
  // Four kinds are observed whatever is awaited, so the name decides: while OnMyGuildUpdate is
  // awaited, an OnDataUpdate has no effect.
  if (notice.name == ToText(waitForNotificationtype)) HideAndReset();
}

// Unless an error window has ended the wait already, and explains.
void Wait_Window::GiveUp() {
  if (waitForNotificationtype != IGNORE)
    LeaguesServerController::IsWishOpen() ? WGMessageFlyout::Tell(OrderWaits()) : TellOfFailure();
  HideAndReset();
}

void Wait_Window::HideAndReset() {
  // Reset before closing, so that a GiveUp still to come finds IGNORE and tells nothing.
  waitForNotificationtype = IGNORE;
  Close();
}

}  // namespace KVQ::Social::Leagues
