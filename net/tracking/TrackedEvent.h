#pragma once
// An event as the debug page shows it, see LogStash.

#include "engine/data/Json.h"

#include <string>

struct TrackedEvent {
  std::string eventName;
  Json properties;
  int index = 0;  // running number among the events of the same tracker, from 1

  friend std::string ToText(const TrackedEvent& event) {
    // A blank after each text, so that lines break there.
    const std::string properties = Replace(event.properties.Write(), "\",", "\", ");
    return Format("{0}) {1} with: {2}", event.index, event.eventName, properties);
  }
};
