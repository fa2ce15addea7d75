#pragma once
// The notice board of the whole game: anyone posts under a name, and every observer of that name
// has its function of the same name called, at once. Poster and observer need not know each other.
//
//   NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerSync");
//   DESCRIBE(Lobby, Component) { FUNCTIONS(OnServerSync); }
//   void Lobby::OnServerSync(Notification& notification)     or without an argument
//
// The function is called on every component of the observer's object that has one.

#include "engine/data/Json.h"
#include "engine/scene/Notices.h"
#include "engine/scene/Object.h"

#include <initializer_list>
#include <string>
#include <string_view>

struct Notification : Notice {
  Notification(Object* sender, std::string_view name, Json data = {})
      : sender(sender), name(name), data(std::move(data)) {}

  Ref<Object> sender;  // often none
  std::string name;
  Json data;  // an object, or null
};

class NotificationCenter : public Object {
 public:
  static NotificationCenter* DefaultCenter();  // always there

  void AddObserver(Component* observer, std::string_view name);
  void AddObserver(Component* observer, std::initializer_list<std::string_view> names);
  void RemoveObserver(Component* observer, std::string_view name);

  void PostNotification(Object* sender, std::string_view name, Json data = {});
  // For those who bring more than Json: derive from Notification.
  void PostNotification(Notification& notification);
  // Nothing calls this yet.
  void PostNotificationDelayed(Object* sender, std::string_view name, Json data, float gameSeconds);
};
