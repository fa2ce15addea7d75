#pragma once
// An event as the debug page shows it, see LogStash.

#include "engine/data/Json.h"

#include <string>

struct TrackedEvent {
  std::string eventName;
  Json properties;
  int index = 0;  // running number among the events of the same tracker, from 1

  friend std::string ToText(const TrackedEvent& event);
};
