/*
 * Posts, cancels and switches local notifications through the native plugin, with one shared
 * state. Initialize must come first: until it finds the plugin, Available is false and posts and
 * cancels do nothing. The public post methods fill a LocalNotification and end in PostNotif, which
 * checks the switch, cancels an older one of a single-instance type, lets TimeFor choose the
 * moment and passes the result on as text. SwitchAll stores the player's choice and tells the
 * device, tracking and observers.
 */
#include "device/notifications/LocalNotificationsPlugin.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "platform/NativePlugin.h"

static constexpr std::string_view kSwitchKey = "player_notification_1";
static constexpr int kOff = 1, kOn = 2;

namespace {
struct LocalNotificationsState {
  std::string GAME_NAME;
  const NativePlugin* plugin = nullptr;  // none until initialised
  // Set from Initialize's available or by EnableNotifications. It is apart from
  // notification_status, the player's saved choice, which Setup can load before there is a plugin.
  bool enabled = false;
  bool notification_status = true;
  std::vector<std::string> log;
};
}  // namespace
static LocalNotificationsState& localNotificationsState = PerWorld();

// Turns enums into their numbers and cuts fractions off, so 59.9 gives "59".
static std::string Digits(auto number) {
  return ToText(static_cast<int64_t>(number));
}

static void TellTesters(std::string line) {
  if (CompanyDevices::CompanyDevice()) localNotificationsState.log.push_back(std::move(line));
}

const std::vector<std::string>& LocalNotificationsPlugin::QAHACK_LPNsLog() {
  return localNotificationsState.log;
}

// ---- start ----

void LocalNotificationsPlugin::Initialize(std::string_view gameName, bool available) {
  localNotificationsState.GAME_NAME = gameName;
  localNotificationsState.plugin = NativePlugin::instance("LocalNotificationsPlugin");
  if (!localNotificationsState.plugin) return;
  localNotificationsState.plugin->Call("initLocText",
                                       {Localization::Localize("collect", "COLLECT"),
                                        Localization::Localize("ignore_upper", "IGNORE")});
  Setup();
  localNotificationsState.enabled = available;
  // Whoever comes back finds those that waited for him, though somebody has switched them off.
  if (!AllOn()) localNotificationsState.plugin->Call("disableNotifications");
}

void LocalNotificationsPlugin::Setup() {
  localNotificationsState.notification_status = Prefs::GetInt(kSwitchKey, kOn) > kOff;
}

bool LocalNotificationsPlugin::IsInitialized() {
  return localNotificationsState.plugin != nullptr;
}

bool LocalNotificationsPlugin::Available() {
  return localNotificationsState.enabled && IsInitialized();
}

// ---- posting ----

static std::string UsualMessage(NotificationType type) {
  return LocalNotificationsPlugin::LocalizeString(NotificationKind::Of(type).messageKey);
}

// None: it would come too late.
static std::optional<DateTime> TimeFor(const LocalNotification& notification) {
  using Plugin = LocalNotificationsPlugin;
  // An example in local time: 23:00 is wanted, and office hours move it to 08:00 the next day. If
  // until is 06:00, that is too late, so the wanted time is taken again and stepped back to 22:00.
  // It is used if it is still ahead; otherwise there is no notification.
  const DateTime wanted = notification.when;
  const DateTime when = notification.useTimeModifier ? Plugin::OfficeHours(wanted) : wanted;
  // Without a limit no moment is refused, not even a past one; PostNotif then makes the delay
  // zero.
  if (!notification.until) return when;
  DateTime inTime = when < *notification.until ? when : wanted;
  for (int hours = 0; hours < 24 && notification.useTimeModifier && Plugin::AtNight(inTime);
       ++hours)
    inTime -= TimeSpan::FromHours(1);
  const bool comes = inTime > Clock::utcNow() && inTime < *notification.until;
  return comes ? std::optional(inTime) : std::nullopt;
}

void LocalNotificationsPlugin::PostNotif(const LocalNotification& notification) {
  if (!IsNotificationEnabled()) return;
  const NotificationType type = notification.type;
  // The older one goes before the new time is known, so if TimeFor then gives none, the older one
  // is still cancelled.
  if (IsSingleInstanced(type)) KillNotification(type);

  const std::optional<DateTime> when = TimeFor(notification);
  if (!when) return;
  const std::string seconds = Digits(std::max(0.0, (*when - Clock::utcNow()).totalSeconds()));
  const bool repeats = notification.interval != NotificationInterval::NO_INTERVAL;
  // The native method takes its arguments by position. An empty title falls back to the game's
  // name, an absent message to the type's usual one and a null extraData to "{}". A message that
  // is present but empty is sent empty.
  localNotificationsState.plugin->Call(
      "postNotification",
      {Digits(type),
       notification.title.empty() ? localNotificationsState.GAME_NAME : notification.title,
       notification.message ? *notification.message : UsualMessage(type), seconds,
       repeats ? "true" : "false", Digits(notification.interval),
       notification.extraData.IsNull() ? "{}" : notification.extraData.Write(), notification.image,
       Digits(notification.priority)});
  TellTesters(Format("<color=#23D5F5>Posting:</color>\n {0} in {1} seconds",
                     NotificationKind::Of(type).name, seconds));
}

void LocalNotificationsPlugin::PostNotification(NotificationType type, DateTime when,
                                                Message message, Json extraData) {
  PostNotif({.type = type, .when = when, .message = message, .extraData = extraData});
}

void LocalNotificationsPlugin::PostNotification(NotificationType type, DateTime when,
                                                std::string title, Message message,
                                                Json extraData) {
  PostNotif(
      {.type = type, .when = when, .title = title, .message = message, .extraData = extraData});
}

void LocalNotificationsPlugin::PostNotification(NotificationType type, DateTime when,
                                                NotificationInterval interval, std::string title,
                                                Message message, Json extraData,
                                                NotificationPriority priority,
                                                bool useTimeModifier) {
  // This list relies on the order of the fields in LocalNotification, so a change there must be
  // made here too. The empty braces fill the field between extraData and priority.
  PostNotif({type, when, interval, title, message, extraData, {}, priority, useTimeModifier});
}

void LocalNotificationsPlugin::PostNotifWithImage(LocalNotification notification) {
  // An image goes only with a single notification, so an interval set by the caller is dropped.
  notification.interval = NotificationInterval::NO_INTERVAL;
  PostNotif(notification);
}

void LocalNotificationsPlugin::PostRandomizedNotification(NotificationType type, DateTime when,
                                                          Message message, Json extraData) {
  // OfficeHours gives the day, and the hour is 9 plus a random offset of at most 8, so no later
  // than 17:00. The result is taken as local time and turned into UTC. The time modifier is off so
  // that PostNotif does not move it again.
  const DateTime local = OfficeHours(when).date() + TimeSpan::FromHours(9 + Random().FromTo(0, 8));
  PostNotif({.type = type,
             .when = Clock::ToUtc(local),
             .message = message,
             .extraData = extraData,
             .useTimeModifier = false});
}

void LocalNotificationsPlugin::KillNotification(NotificationType type) {
  if (!Available()) return;
  // The message given here is the type's usual one, even if the notification was posted with other
  // words.
  localNotificationsState.plugin->Call(
      "cancelNotification",
      {Digits(type), localNotificationsState.GAME_NAME, UsualMessage(type), Repeats(type)});
  TellTesters(Format("<color=#D7F377>Cancelling:</color>\n {0}", NotificationKind::Of(type).name));
}

// The device takes a notification away by itself.
void LocalNotificationsPlugin::Clear() {
  if (Available()) TellTesters("--Clearing LPNs--");
}

bool LocalNotificationsPlugin::AtNight(DateTime time) {
  const int hour = Clock::ToLocal(time).hour();
  // Night runs from 23:00 to 07:59 local time, so 08:00 and 22:59 are outside it.
  return hour <= 7 || hour == 23;
}

// Whole hours are added, so the minutes stay: 23:40 local time becomes 08:40 the next morning.
DateTime LocalNotificationsPlugin::OfficeHours(DateTime time) {
  // Counted, because at the end of the calendar time stands still, at night.
  for (int hours = 0; hours < 24 && AtNight(time); ++hours) time += TimeSpan::FromHours(1);
  return time;
}

// ---- the master switch ----

bool LocalNotificationsPlugin::notification_status() {
  return localNotificationsState.notification_status;
}

// No errors: they would be reported to the server, and this is the player's choice.
bool LocalNotificationsPlugin::IsNotificationEnabled() {
  if (!Available()) {
    Log::Info(Format("LocalNotifPlugin enabled {0}", localNotificationsState.enabled));
    Log::Info(Format("LocalNotifPlugin init {0}", IsInitialized()));
    return false;
  }
  if (!AllOn()) Log::Info(Format("LocalNotifPlugin status {0}", AllOn()));
  return AllOn();
}

void LocalNotificationsPlugin::ToggleNotification(bool on) {
  localNotificationsState.notification_status = on;
  Prefs::SetInt(kSwitchKey, on ? kOn : kOff);
}

static void SwitchAll(bool on) {
  // The plugin is used without a check, so callers must make sure of it first, as
  // EnableNotifications does with IsInitialized and DisableNotifications with Available.
  localNotificationsState.plugin->Call(on ? "enableNotifications" : "disableNotifications");
  TellTesters(on ? "--Enabling LPNs--" : "--Disabling LPNs--");
  LocalNotificationsPlugin::ToggleNotification(on);
  App::Tracker()->track(Events::NOTIFICATAION_ALL, "AllNotificationsChanged", on);
  if (!on) LocalNotificationsPlugin::Clear();
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnPushNotificationsChanged");
}

void LocalNotificationsPlugin::EnableNotifications() {
  if (!IsInitialized()) return;
  // Switching on works even if Initialize was told that notifications are not available, which is
  // why only the plugin is checked above.
  localNotificationsState.enabled = true;
  SwitchAll(true);
}

void LocalNotificationsPlugin::DisableNotifications() {
  if (Available()) SwitchAll(false);
}

static void SwitchOne(NotificationType type, bool on) {
  LocalNotificationsPlugin::ToggleNotification(on);
  // KillNotification asks Available and not the player's switch, so it still cancels after the
  // switch has gone off.
  if (!on) LocalNotificationsPlugin::KillNotification(type);
  if (type == NotificationType::BONUS_CREDITS)
    App::Tracker()->track(Events::NOTIFICATAION_BONUS_CREDITS, "BonusCreditsNotificationsChanged",
                          on);
}

void LocalNotificationsPlugin::EnableNotification(NotificationType type) {
  SwitchOne(type, true);
}

void LocalNotificationsPlugin::DisableNotification(NotificationType type) {
  SwitchOne(type, false);
}

// ---- types ----

NotificationType LocalNotificationsPlugin::ConvertIdToNotification(std::string_view id) {
  // Reverses Digits(type): the id is the type's number as text. The number is not checked against
  // the known types.
  return static_cast<NotificationType>(Json(id).Int());
}

std::string LocalNotificationsPlugin::LocalizeString(std::string_view key) {
  return key.empty() ? "" : Localization::Localize(key);
}
