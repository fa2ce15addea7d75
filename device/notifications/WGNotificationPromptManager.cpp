#include "device/notifications/WGNotificationPromptManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "device/notifications/WGPushNotificationPrompt.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

using This = WGNotificationPromptManager;

static const GameManager<This> manager(kAllGames, "NotificationPrompt", 82);
static const StartPopup prompt(kAllGames, StartPopups::NotificationPrompt, [](Arrival&) {
  if (const This* const prompts = This::Instance(); prompts && prompts->ShouldShowNotif())
    WGWindowManager::Instance()->ShowPanelryMonolith<WGPushNotificationPrompt>();
});

static constexpr std::string_view timesPrompted = "notifPromptAppearances";
static constexpr std::string_view notifPromptTracking = "nextNotifAtDate";

bool This::promptEnabled() {
  return App::getGameEcon()->notificationPromptUnlockLevel > 0;
}

DateTime This::notifyAtDate() {
  return KVQDateTime::Parse(CKeystash::GetString(notifPromptTracking), DateTime());
}

void This::SetNotifyAtDate(DateTime date) {
  CKeystash::SetString(notifPromptTracking, ToText(date));
}

int This::numTimesSeen() {
  return CKeystash::GetInt(timesPrompted);
}

void This::SetNumTimesSeen(int times) {
  CKeystash::SetInt(timesPrompted, times);
}

void This::SetPromptSeen() {
  SetNotifyAtDate(DateTimeCheat::Now().AddDays(App::getGameEcon()->notificationUnlockInterval));
  SetNumTimesSeen(numTimesSeen() + 1);
  CKeystash::Save();
}

void This::SetNotifVisibility(bool enabled) {
  if (enabled) LocalNotificationsPlugin::RequestNotificationAccess();
}
