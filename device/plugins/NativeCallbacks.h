#pragma once
// Stands on the object "NativeCallbacks" for the whole run and receives what the device has to say
// by itself: each message is the function of its name (see NativePlugin::SendMessage).

#include "app/KestrelSingleton.h"
#include "app/Steps.h"

struct NativeMessage;

class NativeCallbacks : public KestrelSingleton<NativeCallbacks> {
 public:
  // ---- messages ----
  void updateDeviceToken();
  // Nothing calls these yet.
  void OnAdxReferral(NativeMessage& referral);  // the first one counts for ever
  void OnAppRated() {}
  void OnFacebookRequestAppUserId(NativeMessage& result);

  void updateMetaData();
  // Nothing calls these yet.
  void handleRemoteNotification(NativeMessage& issueId);
  void ReceivedLowMemWarning(NativeMessage& warning);
  void IOSDidRegisterForNotifications();

  void OnDeferredReady() { AccessTokenDue().Run(); }
  // the social network sends its token to the server now
  static inline Lasting<Steps<>> AccessTokenDue;

  static void setVideoWatcher();  // the player has watched a video; the support desk is told

 private:
  void InitKestrelSingleton() override;
  bool sentLowMemoryWarning = false;
};

// Takes down the dialog with which the device covers the start of the game.
struct LoadingDialogPlugin {
  static void RemoveView();
};
