/*
 * Starts the notifications plugin on the main thread and adds its switch to the tracking and
 * device facts. Setup also runs as a step at the game's start, so the saved switch can be read
 * before Initialize has found the native plugin.
 */
#include "device/notifications/LocalNotificationsComponent.h"

#include "app/ZareRir.h"
#include "app/player/PlayerHooks.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/DeviceProperties.h"

static const AppComponentOf<LocalNotificationsComponent> localNotificationsRegistered(
    kAllGames, "LocalNotificationsComponent", 5);

// Tracking starts before this component, and tells of the switch in its first event.
static const Step loaded(kAllGames, ZareRir::GameStarts(), 0, &LocalNotificationsPlugin::Setup);

static const Step tracked(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("Notifications On", LocalNotificationsPlugin::notification_status());
});
static const Step uploaded(kAllGames, PlayerHooks::Get().deviceFacts, 0, [](Json& facts) {
  const std::string token = DeviceProperties::notificationToken();
  // Without a token or an initialised plugin the fact is left out altogether. Otherwise the server
  // gets the token while notifications are enabled, and "-" in its place while they are not.
  if (!token.empty() && LocalNotificationsPlugin::IsInitialized())
    facts.Set("notification_token",
              LocalNotificationsPlugin::IsNotificationEnabled() ? token : "-");
});

LocalNotificationsComponent::LocalNotificationsComponent(std::string_view gameName,
                                                         std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "LocalNotificationsComponent";
}

void LocalNotificationsComponent::initializeOnMainThread() {
  LocalNotificationsPlugin::Initialize(gameName, true);
  // Comes after Initialize because Clear does nothing while the plugin is unavailable.
  LocalNotificationsPlugin::Clear();
}
