#pragma once
// The last twenty events that each tracker took, newest first, for the debug page.

#include "engine/data/Json.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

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

class LogStash {
 public:
  using Stashes = std::map<std::string, std::vector<TrackedEvent>, std::less<>>;

  static void Stash(std::string_view stash, std::string_view eventToTrack, const Json& properties);
  // Nothing calls this yet. None for a tracker that never took anything.
  static const std::vector<TrackedEvent>* GetStash(std::string_view stashKey);
  static const Stashes& GetEverything();
};
