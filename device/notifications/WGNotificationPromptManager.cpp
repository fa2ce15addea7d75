/*
 * Holds the saved date and count behind the notification prompt, together with the start request
 * that can open it. The request asks ShouldShowNotif() and stays quiet here because the answer is
 * false. When the prompt window is created it calls SetPromptSeen(), which writes both saved
 * values; a yes then reaches SetNotifVisibility(). The interval used for the next date comes from
 * the econ struct, whose fields are also listed as knobs.
 */
#include "device/notifications/WGNotificationPromptManager.h"

#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/CKeystash.h"
#include "app/support/DateTimeCheat.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "device/notifications/WGPushNotificationPrompt.h"
#include "ui/windows/StartPopups.h"

static const GameManager<WGNotificationPromptManager> notificationPromptManager(
    kAllGames, "NotificationPrompt", 82);
static const StartRequest prompt(kAllGames, 20, [](Arrival&) {
  if (const WGNotificationPromptManager* const prompts = WGNotificationPromptManager::Instance();
      prompts && prompts->ShouldShowNotif())
    MetaGame().ShowPanelryMonolith<WGPushNotificationPrompt>();
});

static constexpr std::string_view timesPrompted = "notifPromptAppearances";
static constexpr std::string_view notifPromptTracking = "nextNotifAtDate";

namespace {
struct NotificationPromptEcon : FeatureEcon<NotificationPromptEcon> {
  int notificationPromptUnlockLevel = 30;
  int notificationUnlockInterval = 7;  // days until the prompt shows again
};
}  // namespace
static const FeatureKnobs notificationPromptKnobs([]() -> KnobTable {
  NotificationPromptEcon& econ = NotificationPromptEcon::Get();
  return {{"nf_un_lvl", econ.notificationPromptUnlockLevel},
          {"nf_un_intvl", econ.notificationUnlockInterval}};
});

bool WGNotificationPromptManager::promptEnabled() {
  return NotificationPromptEcon::Get().notificationPromptUnlockLevel > 0;
}

DateTime WGNotificationPromptManager::notifyAtDate() {
  return CKeystash::GetTime(notifPromptTracking);
}

void WGNotificationPromptManager::SetNotifyAtDate(DateTime date) {
  CKeystash::SetTime(notifPromptTracking, date);
}

int WGNotificationPromptManager::numTimesSeen() {
  return CKeystash::GetInt(timesPrompted);
}

void WGNotificationPromptManager::SetNumTimesSeen(int times) {
  CKeystash::SetInt(timesPrompted, times);
}

// With the default interval of 7, a prompt shown on 3 May sets the next date to 10 May, and a
// count of 2 becomes 3.
void WGNotificationPromptManager::SetPromptSeen() {
  SetNotifyAtDate(
      DateTimeCheat::Now().AddDays(NotificationPromptEcon::Get().notificationUnlockInterval));
  SetNumTimesSeen(numTimesSeen() + 1);
}

// Asks the device for access on true; false does nothing and does not withdraw access given
// earlier.
void WGNotificationPromptManager::SetNotifVisibility(bool enabled) {
  if (enabled) LocalNotificationsPlugin::RequestNotificationAccess();
}
