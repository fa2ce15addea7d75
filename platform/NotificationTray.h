#pragma once
// The notifications that a desktop has been asked to show. It shows none: it keeps the schedule,
// from run to run, for scripts to read and tap. The game reaches it as the plugin
// "LocalNotificationsPlugin".
//
// An entry has "id" (its type), "at" (UTC), "title", "message", "interval" (seconds; 0: once),
// "data", "image" and "priority".

#include "engine/data/Json.h"

#include <vector>

class NotificationTray {
 public:
  static std::vector<Json> Schedule();  // the earliest first, also those whose time has come
  // The entry goes, or moves on by its interval, and the game finds its data when it looks.
  static void Tap(const Json& entry);
  // The data of the notification by which the player came; null when he came by himself. It stays,
  // also through a kill, until it is taken.
  static Json Tapped();
  static Json TakeTapped();
};
