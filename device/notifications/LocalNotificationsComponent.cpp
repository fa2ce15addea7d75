#include "device/notifications/LocalNotificationsComponent.h"

#include "app/ZareRir.h"
#include "app/player/PlayerHooks.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/DeviceProperties.h"

using Plugin = LocalNotificationsPlugin;

static const AppComponentOf<LocalNotificationsComponent> registered(kAllGames,
                                                                    "LocalNotificationsComponent",
                                                                    5);

// Tracking starts before this component, and tells of the switch in its first event.
static const Step loaded(kAllGames, ZareRir::GameStarts(), 0, &Plugin::Setup);

static const Step tracked(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  facts.Set("Notifications On", Plugin::notification_status());
});
static const Step uploaded(kAllGames, PlayerHooks::Get().deviceFacts, 0, [](Json& facts) {
  const std::string token = DeviceProperties::notificationToken();
  if (!token.empty() && Plugin::IsInitialized())
    facts.Set("notification_token", Plugin::IsNotificationEnabled() ? token : "-");
});

LocalNotificationsComponent::LocalNotificationsComponent(std::string_view gameName,
                                                         std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "LocalNotificationsComponent";
}

void LocalNotificationsComponent::initializeOnMainThread() {
  Plugin::Initialize(gameName, true);
  Plugin::Clear();
}
