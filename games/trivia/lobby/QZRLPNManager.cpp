/*
 * Schedules a local reminder and pushes it forward again and again while the player goes on
 * playing on the day the account was created.
 */
#include "games/trivia/lobby/QZRLPNManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "games/trivia/Quizline.h"

DESCRIBE(QZRLPNManager, FrameSkipper) {}
static const GameManager<QZRLPNManager> lpnManager(kTrivia, "QZRLPNManager", 90);

void QZRLPNManager::OnStart() {
  framesToSkip = 300;
  // Tested at the start only, so the key that SendNotification sets ends this for later runs but
  // not for the current one.
  if (Prefs::HasKey(PP_Sent_QZR_KEEPP)) object()->Destroy();
}

void QZRLPNManager::SendNotification() {
  // The pending reminder is removed first, so posting again moves it: one set at 10:00 for 10:30
  // becomes 10:31 at 10:01.
  LocalNotificationsPlugin::KillNotification(NotificationType::QZR_KEEP_PLAYING);
  const DateTime now = DateTimeCheat::UtcNow();
  if (now.date() != App::Player()->created_at.date()) return object()->Destroy();
  LocalNotificationsPlugin::PostNotification(
      NotificationType::QZR_KEEP_PLAYING, now + TimeSpan::FromMinutes(frequency),
      Format(Localization::Localize("qzr_keep_playing",
                                    "Keep playing!{0}Your next question is ready!"),
             "\n"));
  Prefs::SetInt(PP_Sent_QZR_KEEPP, 10);
}
