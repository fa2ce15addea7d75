/*
 * Schedules messages for a player's first two days whenever the game goes to the background, and
 * takes them back when it returns. OnPause is the way in: it works out the age of the installation
 * and calls the drip part, which acts in the first day alone, and the conditional part. Both
 * cancel their own type and, when the player leaves, post it anew from what holds at that moment.
 * The cancelling has to come first, since neither type is single and old messages would pile up
 * beside the new.
 */
#include "device/notifications/WGNotificationLifecycle.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KnobsModel.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"

using enum NotificationType;

static constexpr int kDays = 2;

// Players above the first level and up to the last are teased with what unlocks next, if that is
// not too far away.
static constexpr int kTeasedAbove = 6, kTeasedUpTo = 150, kSoon = 50;

// Decides at the start whether the component is made. OnPause checks the days again, as the game
// can stay open beyond them.
bool WGNotificationLifecycle::IsEnabled() {
  return MetaGame().supportsNotificationLifecylce() &&
         App::Player()->created_at.AddDays(kDays) > DateTimeCheat::UtcNow();
}

// Local. The first answer of the server may put it right.
static DateTime InstalledAt() {
  return Clock::ToLocal(App::Player()->created_at);
}

// ---- when the player leaves, and comes back ----

// Read each time: in the first run, which matters most, the knobs come after the start.
static bool knobEnabled() {
  return EqualsIgnoreCase(KnobsModel::getGameplayKnobs()["push_notification_lifecycle"].Text(),
                          "true");
}

// A phone can keep the first run alive for days.
static bool IsFirstPlay() {
  // Goes by the calendar, not by hours: with an installation at 23:50, it is no longer the first
  // play at 0:05.
  return App::Player()->lifetimePlays < 1 && DateTimeCheat::Now().date() == InstalledAt().date();
}

void WGNotificationLifecycle::OnPause(bool paused) {
  const double days = (DateTimeCheat::Now() - InstalledAt()).totalDays();
  if (!knobEnabled() || days > kDays) return;
  ScheduleDripNotification(paused, days);
  ScheduleConditionalNotification(paused);
}

// Noon of the day after the installation on the player's clock, given in UTC: installed on Monday
// at 22:00, it is Tuesday at 12:00.
DateTime WGNotificationLifecycle::SecondNoon() const {
  return Clock::ToUtc(InstalledAt().AddDays(1).date() + TimeSpan::FromHours(12));
}

void WGNotificationLifecycle::ScheduleDripNotification(bool paused, double days) const {
  if (days > 1) return;
  LocalNotificationsPlugin::KillNotification(LIFECYCLE_DRIP);
  if (!paused) return;
  if (IsFirstPlay())
    SendNotification(
        Clock::utcNow() + TimeSpan::FromMinutes(30),
        Localization::Localize("notif_drip_1",
                               "Welcome! QUICK FACT: Playing every day can improve your memory!"),
        "drip1_pnl", {}, LIFECYCLE_DRIP);
  SendNotification(
      SecondNoon(),
      Localization::Localize("notif_drip_2",
                             "Keep it up! Puzzles become more challenging at higher levels!"),
      "drip2_pnl", {}, LIFECYCLE_DRIP);
}

void WGNotificationLifecycle::ScheduleConditionalNotification(bool paused) const {
  LocalNotificationsPlugin::KillNotification(LIFECYCLE_COND);
  if (!paused) return;
  const DateTime now = DateTimeCheat::UtcNow();
  if (IsFirstPlay()) ConditionalNotifications(1, now);
  // A time in the past means at once, so the second day's messages are posted only before its
  // noon.
  if (now < SecondNoon()) ConditionalNotifications(2, SecondNoon());
}

// Spreads the messages over the hours after base. From a base of noon, a player with fewer credits
// than the small gift gets the gift at 14:00 and the feature at 16:00; others get the feature at
// 14:00. Events come at 16:00, invitations at 18:00 and, on day 2 only, the answer at 13:00.
void WGNotificationLifecycle::ConditionalNotifications(int day, DateTime base) {
  const auto after = [base](int hours) { return base + TimeSpan::FromHours(hours); };
  const bool poor = App::Player()->credits() < GIFT_SMALL;
  if (poor) GiftNotification(after(2));
  FeatureNotification(App::Player()->level(), after(poor ? 4 : 2));
  EventsNotification(after(4));
  Invitations(day, after(6));
  const std::string& word = WGGenericNotificationsManager::LastNextWord();
  if (day == 2 && !word.empty()) SendLevelAnwserNotification(after(1), word);
}

// ---- the messages ----

void WGNotificationLifecycle::GiftNotification(DateTime time) {
  const std::string message =
      Localization::Localize("notif_gift", "You’ve been gifted {0} Coins! Come back and PLAY!");
  // The key holds the second at which the gift is due, so the gifts of the first and the second
  // day have different keys.
  SendNotification(
      time, Format(message, GIFT_SMALL), "coins_sml_pnl",
      Json().Set("credits", GIFT_SMALL).Set("onetimekey", Concat("gift ", time.unixSeconds())));
}

void WGNotificationLifecycle::Invitations(int day, DateTime time) {
  for (const Features::Entry& feature : Features::All())
    if (day >= feature.told.invitesFromDay && feature.IsOpen())
      SendNotification(time, feature.told.invitation);
}

void WGNotificationLifecycle::FeatureNotification(int level, DateTime time) {
  if (level <= kTeasedAbove || level > kTeasedUpTo) return;
  // Starts with an empty message just beyond the reach, so that the nearest feature wins and none
  // leaves it empty. At level 10 the bound is 61: a feature that opens at 60 still counts, one at
  // 61 does not. A feature without an opening level counts as 0 and is passed over.
  std::pair<int, Features::Notification> next{level + kSoon + 1, {}};
  for (const Features::Entry& feature : Features::All())
    if (const int opensAt = feature.OpensAt().value_or(0);
        feature.told.soon.text && opensAt > level && opensAt < next.first)
      next = {opensAt, feature.told.soon};
  SendNotification(time, next.second);
}

void WGNotificationLifecycle::EventsNotification(DateTime time) {
  if (!MetaGame().supportsEvents()) return;
  // Asks with the time at which the message will come, not with the present.
  for (const Features::Notification& news : EventsRunningAt()(time)) SendNotification(time, news);
}

void WGNotificationLifecycle::SendLevelAnwserNotification(DateTime time,
                                                          std::string_view nextWord) {
  const std::string message = Localization::Localize(
      "notif_hint_and_answer", "HERE'S A HINT Clear level {0}, the answer is {1}!");
  SendNotification(time, Format(message, MetaGame().PlayerLevel(), nextWord),
                   "levelcomplete_answer", Json().Set("scene", 1));
}

void WGNotificationLifecycle::SendNotification(DateTime time,
                                               const Features::Notification& notification) {
  // One without text is dropped here, so callers can pass on an empty notification unchecked.
  if (notification.text) SendNotification(time, notification.text.Text(), notification.tag);
}

// The tag goes into the data beside what the caller put there. The time modifier is off, so the
// hours stay as planned: for a player who leaves at 22:45, the first drip is due at 23:15.
void WGNotificationLifecycle::SendNotification(DateTime time, const std::string& message,
                                               std::string_view tag, Json extraData,
                                               NotificationType type) {
  if (CompanyDevices::CompanyDevice())
    Log::Info(Format("{0}: {1} at {2}", NotificationKind::Of(type).name, message, time));
  LocalNotificationsPlugin::PostNotif({.type = type,
                                       .when = time,
                                       .message = message,
                                       .extraData = extraData.Set("notification_type", tag),
                                       .priority = NotificationPriority::HIGH,
                                       .useTimeModifier = false});
}
