#pragma once
// The bridge to the device's side of links: what opened the game, and that it has been dealt with.
// Without the plugin, and on any system but Android, every answer is empty.

#include "social/links/DeeplinkAction.h"

#include <map>

class DeeplinkPlugin {
 public:
  using Parameters = std::map<std::string, std::string>;

  static DeeplinkAction GetAction() { return DeeplinkAction(GetAndroidAction()); }
  static std::string GetNotificationData() { return GetAndroidNotificationData(); }  // JSON
  // Of a start from another of our games.
  static std::string GetMoreGamesReferal() { return GetAndroidMoreGamesReferal(); }
  // Nothing calls this yet.
  static std::string GetSwipedNotification() { return GetAndroidSwipedNotification(); }
  // Nothing calls this yet.
  static Parameters GetActionParameters() { return GetAndroidActionParameters(); }

  static void NotifyActionConsumed(std::string_view identifier);  // it is not delivered again
  static void SendDeferredLinkToAdjust() { CaptureDeeplinkWithAdjust(); }

  // ---- other systems have no such plugin ----
  // Nothing calls these yet.
  static std::string GetIosAction() { return {}; }
  static std::string GetIOsNotificationData() { return {}; }
  static std::string GetIOSSwipedNotification() { return {}; }
  static Parameters GetIosActionParameters() { return {}; }
  static void RateApp() {}

 private:
  static std::string GetAndroidAction() { return Read("getAction"); }
  static std::string GetAndroidNotificationData() { return Read("getNotificationData"); }
  static std::string GetAndroidMoreGamesReferal() { return Read("getReferal"); }
  static std::string GetAndroidSwipedNotification() { return Read("getSwipedNotification"); }
  static Parameters GetAndroidActionParameters();
  static void AndroidNotifyConsumed(std::string_view identifier);
  static void CaptureDeeplinkWithAdjust();
  static std::string Read(std::string_view method);
};
