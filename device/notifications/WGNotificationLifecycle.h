#pragma once
// What a new player hears from the game in the first two days: a gift, the next feature, running
// events. All of it is posted when the player leaves and taken back when he returns, so it counts
// from the last visit and nothing is stored. WGGenericNotificationsManager attaches it.

#include "app/Features.h"
#include "app/Steps.h"
#include "device/notifications/NotificationType.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

class WGNotificationLifecycle : public Component {
 public:
  static constexpr int GIFT_SMALL = 120;  // coins

  static bool IsEnabled();
  void OnPause(bool paused) override;

  // What there is to say of the live events that run at that time (UTC), in the order of their
  // feed.
  static inline Lasting<Question<std::vector<Features::Notification>, DateTime>> EventsRunningAt{
      "WGNotificationLifecycle.EventsRunningAt"};

 private:
  void ScheduleDripNotification(bool paused, double days) const;
  void ScheduleConditionalNotification(bool paused) const;
  DateTime SecondNoon() const;

  // Times are UTC.
  static void ConditionalNotifications(int day, DateTime base);
  static void GiftNotification(DateTime time);
  static void Invitations(int day, DateTime time);
  static void FeatureNotification(int level, DateTime time);
  static void EventsNotification(DateTime time);
  static void SendLevelAnwserNotification(DateTime time, std::string_view nextWord);
  static void SendNotification(DateTime time, const Features::Notification& notification);
  static void SendNotification(DateTime time, const std::string& message, std::string_view tag,
                               Json extraData = {},
                               NotificationType type = NotificationType::LIFECYCLE_COND);
};
