/*
 * Keeps the player's notification switch in Prefs and connects it to the settings and to tracking.
 * The static hooks below answer the settings' question, carry a change to Switch and add the state
 * to the player facts. Switch stores a real change first, then reports and announces it.
 */
#include "device/LocalNotificationsPlugin.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/data/Json.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/settings/SettingsHooks.h"

static constexpr std::string_view kKey = "notification_status";

static const Answer isOn(kAllGames, SettingsHooks::Get().notificationsOn,
                         [] { return LocalNotificationsPlugin::notification_status(); });
static const Step switched(kAllGames, SettingsHooks::Get().switchNotifications, 0, [](bool on) {
  on ? LocalNotificationsPlugin::EnableNotifications()
     : LocalNotificationsPlugin::DisableNotifications();
});
static const Step told(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("Notifications On", LocalNotificationsPlugin::notification_status());
});

bool LocalNotificationsPlugin::notification_status() {
  return Prefs::GetInt(kKey, 1) == 1;
}

void LocalNotificationsPlugin::Switch(bool on) {
  // Setting the same state again does nothing, so no event repeats. With nothing saved the state
  // counts as on, so a first call with true stops here.
  if (on == notification_status()) return;
  Prefs::SetInt(kKey, on);
  PrefsSerializationManager::SaveKeystash();
  App::Tracker()->track("AllNotificationsChanged", Json().Set("Enabled", on));
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnPushNotificationsChanged");
}
