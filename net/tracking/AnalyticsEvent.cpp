/*
 * Stamps an event with the time of its making and turns it into JSON for sending.
 */
#include "net/tracking/AnalyticsEvent.h"

#include "engine/data/Clock.h"
#include "engine/data/Json.h"

// Milliseconds become seconds with a fraction: 1500 gives 1.5.
AnalyticsEvent::AnalyticsEvent(std::string_view eventName, Parameters parameters)
    : eventName(eventName),
      timestamp(static_cast<double>(Clock::utcNow().unixMilliseconds()) / 1000),
      parameters(std::move(parameters)) {}

Json AnalyticsEvent::ToDictionary() const {
  Json json;
  json.Set("eventName", eventName).Set("timestamp", timestamp);
  if (parameters) {
    json.Set("parameters", JsonList(*parameters));
  }
  return json;
}
