#pragma once
// The two services that count what players do. Product analytics takes every event with all its
// facts, and what is known of the player; mobile analytics takes names only. Used by the trackers
// in net/tracking. A desktop writes down what they would be sent (see TrackingFile.h).

#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/scene/Callback.h"

#include <string_view>

class Analytics {
 public:
  static void Start(std::string_view apiKey, std::string_view deviceId);
  static void SetUserId(std::string_view id);
  // Kept, and known with each event from here on.
  static void SetUserProperties(const Json& properties);
  static void LogEvent(std::string_view name, const Json& properties);
  // The service asks the store whether the receipt is true.
  static void LogRevenue(std::string_view productId, int quantity, double price,
                         std::string_view receipt, std::string_view signature);
};

class MobileAnalytics {
 public:
  enum class Status { Available, Missing, UpdateRequired, Disabled };

  // Whether the device has what the service needs. The answer comes later, on the main thread.
  static void Check(Callback<void(Status)> then);
  static void LogEvent(std::string_view name);

  // What a desktop answers; a fresh world is available again.
  static Status& status;
};
ENUM_NAMES(MobileAnalytics::Status, Available, Missing, UpdateRequired, Disabled)
