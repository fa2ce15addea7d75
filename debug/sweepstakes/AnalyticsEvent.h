#pragma once
// Something that happened, with its time, for the log that the sweepstakes server keeps.

#include "engine/data/Clock.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class AnalyticsEvent {
 public:
  using Parameters = std::optional<std::vector<std::string>>;

  explicit AnalyticsEvent(std::string_view eventName, Parameters parameters = {})
      : eventName(eventName),
        timestamp(static_cast<double>(Clock::utcNow().unixMilliseconds()) / 1000),
        parameters(std::move(parameters)) {}
  Json ToDictionary() const {
    Json json = Json().Set("eventName", eventName).Set("timestamp", timestamp);
    return parameters ? json.Set("parameters", JsonList(*parameters)) : json;
  }

  const std::string eventName;
  const double timestamp;  // seconds since 1970
  const Parameters parameters;
};
