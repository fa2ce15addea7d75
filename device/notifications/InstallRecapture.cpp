/*
 * Posts one notification when a new player leaves the app. OnServerSync copies the server's knobs
 * into the fields; OnPause and OnQuit both lead to BlastRecaptureNotification, which checks the
 * level, an earlier post and the reason for leaving. Until the knobs have come isFeatureEnabled is
 * false, so leaving posts nothing.
 */
#include "device/notifications/InstallRecapture.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KnobsModel.h"
#include "device/apps/SharePlugin.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "net/tracking/TrackingComponent.h"

DESCRIBE(InstallRecapture, Component) {
  FUNCTIONS(OnServerSync);
}
static const SceneManager<InstallRecapture> installRecaptureManager(Games{GameId::Quizline},
                                                                    "InstallRecapture",
                                                                    SceneType::Bootstrap, 50);

void InstallRecapture::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerSync");
}

void InstallRecapture::OnServerSync() {
  const Json knobs = KnobsModel::getInstallRecapture()["notification"];
  // Without these knobs the observer stays in place, so a later sync can still bring them.
  if (!knobs.IsObject()) return;
  // Players with 0 or 1 lifetime plays pass, those with 2 do not. This is judged at the sync, not
  // on leaving.
  isFeatureEnabled = knobs["enable"].Bool() && App::Player()->lifetimePlays < 2;
  levelThreshold = knobs["level"].Int();
  urlImage = knobs["image"].Text();
  // An address of another kind becomes empty, and the notification is still posted with it.
  urlStore = SharePlugin::IsWebOrStore(knobs["url"].Text()) ? knobs["url"].Text() : "";
  message = knobs["message"].Text();
  NotificationCenter::DefaultCenter()->RemoveObserver(this, "OnServerSync");
}

void InstallRecapture::OnPause(bool paused) {
  if (paused && !InAppPurchasesManager::inPurchaseIntent()) BlastRecaptureNotification();
}

void InstallRecapture::BlastRecaptureNotification() {
  if (!isFeatureEnabled || notifBlasted || App::Player()->level() > levelThreshold) return;
  // Tracking has heard of the leaving before us, and moved its reason to the last intent.
  if (TrackingComponent::LastIntent() != TrackingComponent::AppPauseIntent::None) return;
  LocalNotificationsPlugin::PostNotifWithImage(
      {.type = NotificationType::INSTALL_RECAPTURE,
       .when = DateTimeCheat::UtcNow() + TimeSpan::FromSeconds(5),
       .message = message,
       .extraData = Json().Set("url", urlStore).Set("notification_type", "install_recapture"),
       .image = urlImage});
  notifBlasted = true;
}
