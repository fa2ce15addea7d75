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

using This = NativeCallbacks;
static const auto described =
    Describe<This, Component>("NativeCallbacks")
        .Function("updateDeviceToken", &This::updateDeviceToken)
        .Function("OnAdxReferral", &This::OnAdxReferral)
        .Function("OnAppRated", &This::OnAppRated)
        .Function("OnFacebookRequestAppUserId", &This::OnFacebookRequestAppUserId)
        .Function("updateMetaData", &This::updateMetaData)
        .Function("handleRemoteNotification", &This::handleRemoteNotification)
        .Function("ReceivedLowMemWarning", &This::ReceivedLowMemWarning)
        .Function("IOSDidRegisterForNotifications", &This::IOSDidRegisterForNotifications)
        .Function("OnDeferredReady", &This::OnDeferredReady);
static const SceneManager<This> manager(kAllGames, App::NATIVE_CALLBACKS, SceneType::Bootstrap, 10);

static constexpr std::string_view kOffering = "offer the push token";

void This::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnDeferredReady");
  LoadingDialogPlugin::RemoveView();
  Every(1, kOffering, {this, &This::updateDeviceToken});
}

Steps<>& This::AccessTokenDue() {
  static auto& steps = *new Steps<>;
  return steps;
}

// ---- the support desk ----

void This::updateDeviceToken() {
  HelpshiftPlugin* const desk = HelpshiftPlugin::Instance();
  if (desk && desk->UpdateDeviceToken()) CancelTimer(kOffering);
}

void This::updateMetaData() {
  if (auto* const desk = HelpshiftPlugin::Instance()) desk->UpdateMetadata();
}

void This::handleRemoteNotification(NativeMessage& issueId) {
  if (auto* const desk = HelpshiftPlugin::Instance()) desk->handleRemoteNotification(issueId.text);
}

void This::setVideoWatcher() {
  if (!Prefs::HasKey("reward_watcher")) Prefs::SetInt("reward_watcher", 1);
}

// ---- others ----

void This::OnAdxReferral(NativeMessage& referral) {
  if (Prefs::GetString("adxReferral", "none") != "none") return;
  App::Tracker()->superProperty("Referral", referral.text);
  Prefs::SetString("adxReferral", referral.text);
}

void This::OnFacebookRequestAppUserId(NativeMessage& result) {
  Prefs::SetString("facebook_app_user_id", result.text == "fail" ? "sent" : result.text);
}

void This::ReceivedLowMemWarning(NativeMessage& warning) {
  if (!std::exchange(sentLowMemoryWarning, true))
    Log::Error("NativeCallbacks. Low Memory Warning on iOS. ", warning.text);
}

void This::IOSDidRegisterForNotifications() {
  NotificationCenter::DefaultCenter()->PostNotification(this, "OnPushNotificationsChangedV22");
}

void LoadingDialogPlugin::RemoveView() {
  if (Device::IsAndroid()) NativePlugin::Ask("LoadingDialogPlugin", "RemoveView");
}
