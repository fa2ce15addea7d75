#pragma once
// The player's master switch for notifications: the settings show and change it, and whatever wants
// to send one asks it first. It is remembered between runs.

class LocalNotificationsPlugin {
 public:
  static bool notification_status();
  static bool IsNotificationEnabled() { return notification_status(); }
  static void EnableNotifications() { Switch(true); }
  static void DisableNotifications() { Switch(false); }

 private:
  static void Switch(bool on);
};
