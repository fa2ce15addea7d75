/*
 * Offers posting and observing by name on top of Notices; both the immediate and the delayed way
 * of posting end in the overload that takes a Notification.
 */
#include "app/NotificationCenter.h"

#include "engine/scene/Component.h"
#include "engine/scene/Timers.h"

NotificationCenter* NotificationCenter::DefaultCenter() {
  // Never deleted, so that it outlives static objects that may still use it while the program
  // ends.
  static auto& center = *new NotificationCenter;
  return &center;
}

void NotificationCenter::AddObserver(Component* observer, std::string_view name) {
  if (!name.empty()) Notices::Observe(observer, name);
}

void NotificationCenter::AddObserver(Component* observer,
                                     std::initializer_list<std::string_view> names) {
  for (const std::string_view name : names) AddObserver(observer, name);
}

void NotificationCenter::RemoveObserver(Component* observer, std::string_view name) {
  Notices::Forget(observer, name);
}

void NotificationCenter::PostNotification(Object* sender, std::string_view name, Json data) {
  // Lives only for this call, so an observer must copy what it wants to keep.
  Notification notification(sender, name, std::move(data));
  PostNotification(notification);
}

void NotificationCenter::PostNotification(Notification& notification) {
  Notices::Post(notification.name, &notification);
}

void NotificationCenter::PostNotificationDelayed(Object* sender, std::string_view name, Json data,
                                                 float gameSeconds) {
  // The lambda owns the notification, including a copy of the name, so the caller's text may be
  // gone when the time is up. It is mutable because posting needs a notification that can be
  // changed.
  Timers::Add(this, {}, gameSeconds, false,
              [this, notification = Notification(sender, name, std::move(data))]() mutable {
                PostNotification(notification);
              });
}
