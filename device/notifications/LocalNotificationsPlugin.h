#pragma once
// The one door through which features schedule and cancel notifications on this device, and the
// player's master switch for them. While that is off, or before the app has started, posts are
// dropped.
//
//   LocalNotificationsPlugin::KillNotification(NotificationType::PB_REMINDER);
//   LocalNotificationsPlugin::PostNotification(NotificationType::PB_REMINDER, endsAt, message,
//                                              Json().Set("notification_type", "piggy_bank"));
//
// All times are UTC: turn a local one with Clock::ToUtc.

#include "device/notifications/NotificationType.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct LocalNotification {
  NotificationType type;
  DateTime when;  // one in the past means at once
  NotificationInterval interval = NotificationInterval::NO_INTERVAL;
  std::string title;                   // empty: the name of the game
  std::optional<std::string> message;  // none: the usual one of its type
  Json extraData;                      // read back when the player taps it
  std::string image;                   // an address
  NotificationPriority priority = NotificationPriority::DEFAULT;
  bool useTimeModifier = true;  // wakes nobody: see OfficeHours
  // When that ends of which it speaks. Held up by the night until then, it comes the evening
  // before; if that has passed, too, not at all.
  std::optional<DateTime> until;
};

class LocalNotificationsPlugin {
 public:
  using Message = std::optional<std::string>;

  static void Initialize(std::string_view gameName, bool available);
  static void Setup();  // loads the master switch
  static bool IsInitialized();
  static bool Available();

  // ---- posting; all others are short for the first ----
  static void PostNotif(const LocalNotification& notification);
  static void PostNotification(NotificationType type, DateTime when, Message message,
                               Json extraData = {});
  static void PostNotification(NotificationType type, DateTime when, std::string title,
                               Message message, Json extraData);
  static void PostNotification(NotificationType type, DateTime when, NotificationInterval interval,
                               std::string title, Message message, Json extraData,
                               NotificationPriority priority, bool useTimeModifier);
  static void PostNotifWithImage(LocalNotification notification);  // never repeats
  // Nothing calls this yet. At a whole hour from 9 to 17 o'clock of that day.
  static void PostRandomizedNotification(NotificationType type, DateTime when, Message message,
                                         Json extraData = {});
  static void KillNotification(NotificationType type);  // whatever the master switch says
  static void Clear();                                  // those that are shown already

  // From 23:00 to 7:59 on the player's clock. Such a time moves to 8 o'clock and keeps its minutes.
  static bool AtNight(DateTime time);
  static DateTime OfficeHours(DateTime time);

  // ---- the master switch ----
  static bool notification_status();
  static bool AllOn() { return notification_status(); }
  static bool IsNotificationEnabled();  // and available; the log says why not
  static void EnableNotifications();
  static void DisableNotifications();  // what waits is dropped, too
  // These also set the master switch: a type has none of its own.
  static void EnableNotification(NotificationType type);   // Nothing calls this yet.
  static void DisableNotification(NotificationType type);  // Nothing calls this yet.
  static void ToggleNotification(bool on);                 // only stores it

  // This kind of device asks nobody for leave.
  static void RequestNotificationAccess() {}
  static bool PermissionRequested() { return true; }  // Nothing calls this yet.

  // ---- types ----
  static bool IsSingleInstanced(NotificationType type) { return NotificationKind::Of(type).single; }
  static std::string Repeats(NotificationType) { return "1"; }
  static NotificationType ConvertIdToNotification(std::string_view id);
  static std::string LocalizeString(std::string_view key);

  static const std::vector<std::string>& QAHACK_LPNsLog();  // filled on test devices
};
