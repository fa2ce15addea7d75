/*
 * Acts on the data of a tapped notification after the start and after a return to the game:
 * listeners first, then a web or store address, then the scene. FollowSoon only looks whether
 * there is a tap, and Follow takes it a tenth of a second later.
 */
#include "device/notifications/TappedNotification.h"

#include "app/SceneManagers.h"
#include "app/player/Deeds.h"
#include "app/start/Bootstrapper.h"
#include "device/apps/SharePlugin.h"
#include "engine/scene/Type.h"
#include "platform/NotificationTray.h"

static const GameManager<TappedNotification> tappedNotificationManager(kAllGames,
                                                                       "TappedNotification", 83);

// Tracking looks first, to tell how the player came.
void TappedNotification::FollowSoon() {
  if (Type::Find("DeeplinkDelegate") || NotificationTray::Tapped().IsNull()) return;
  After(0.1f, "follow", {this, &TappedNotification::Follow});
}

void TappedNotification::Follow() {
  const Json data = NotificationTray::TakeTapped();
  Followed().Run(data);
  if (data.Has("hint") || data.Has("credits")) Deeds::Count();
  if (const std::string url = data["url"].Text(); SharePlugin::IsWebOrStore(url))
    SharePlugin::OpenURL(url);
  Bootstrapper* const gate = Bootstrapper::Instance();
  // Without a gate the scene is passed over; the listeners have had the data by then.
  if (gate && data.Has("scene")) gate->HandleDeeplinkMainGame();
}
