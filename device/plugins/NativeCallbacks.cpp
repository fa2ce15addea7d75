/*
 * Passes messages from the device on to the support desk, the tracker, the preferences and the
 * log. At start it keeps its object alive, takes down the loading view and begins a repeating
 * offer of the push token. The functions listed in DESCRIBE are reached by name, as
 * OnDeferredReady is by the notification centre, so a new name has to be changed in both places.
 */
#include "device/plugins/NativeCallbacks.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/player/Prefs.h"
#include "device/support/HelpshiftPlugin.h"
#include "engine/data/Log.h"
#include "net/tracking/TrackerManager.h"
#include "platform/Device.h"
#include "platform/NativePlugin.h"

DESCRIBE(NativeCallbacks, Component) {
  FUNCTIONS(updateDeviceToken, OnAdxReferral, OnAppRated, OnFacebookRequestAppUserId,
            updateMetaData, handleRemoteNotification, ReceivedLowMemWarning,
            IOSDidRegisterForNotifications, OnDeferredReady);
}
static const SceneManager<NativeCallbacks> nativeCallbacksManager(kAllGames, App::NATIVE_CALLBACKS,
                                                                  SceneType::Bootstrap, 10);

static constexpr std::string_view kOffering = "offer the push token";

void NativeCallbacks::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnDeferredReady");
  LoadingDialogPlugin::RemoveView();
  Every(1, kOffering, {this, &NativeCallbacks::updateDeviceToken});
}

// ---- the support desk ----

void NativeCallbacks::updateDeviceToken() {
  HelpshiftPlugin* const desk = HelpshiftPlugin::Instance();
  // A missing desk counts as a refusal, so the timer tries again. Success cancels it by the same
  // key, whether the timer or a message made the call.
  if (desk && desk->UpdateDeviceToken()) CancelTimer(kOffering);
}

void NativeCallbacks::updateMetaData() {
  if (auto* const desk = HelpshiftPlugin::Instance()) desk->UpdateMetadata();
}

void NativeCallbacks::handleRemoteNotification(NativeMessage& issueId) {
  if (auto* const desk = HelpshiftPlugin::Instance()) desk->handleRemoteNotification(issueId.text);
}

void NativeCallbacks::setVideoWatcher() {
  if (!Prefs::HasKey("reward_watcher")) Prefs::SetInt("reward_watcher", 1);
}

// ---- others ----

void NativeCallbacks::OnAdxReferral(NativeMessage& referral) {
  // The default "none" also marks the absence of a referral: after "a" is stored, a later "b"
  // stops here and is neither tracked nor saved.
  if (Prefs::GetString("adxReferral", "none") != "none") return;
  App::Tracker()->superProperty("Referral", referral.text);
  Prefs::SetString("adxReferral", referral.text);
}

void NativeCallbacks::OnFacebookRequestAppUserId(NativeMessage& result) {
  Prefs::SetString("facebook_app_user_id", result.text == "fail" ? "sent" : result.text);
}

void NativeCallbacks::ReceivedLowMemWarning(NativeMessage& warning) {
  // The exchange returns the old flag while setting it, so one run logs at most one warning.
  if (!std::exchange(sentLowMemoryWarning, true))
    Log::Error("NativeCallbacks. Low Memory Warning on iOS. ", warning.text);
}

void NativeCallbacks::IOSDidRegisterForNotifications() {
  // Nobody hears this yet.
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnPushNotificationsChangedV22");
}

void LoadingDialogPlugin::RemoveView() {
  if (Device::IsAndroid()) NativePlugin::Ask("LoadingDialogPlugin", "RemoveView");
}
