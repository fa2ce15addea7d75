#pragma once
// The last twenty events that each tracker took, newest first, for the debug page.

#include "engine/data/Json.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct TrackedEvent;

class LogStash {
 public:
  using Stashes = std::map<std::string, std::vector<TrackedEvent>, std::less<>>;

  static void Stash(std::string_view stash, std::string_view eventToTrack, const Json& properties);
  // Nothing calls this yet. None for a tracker that never took anything.
  static const std::vector<TrackedEvent>* GetStash(std::string_view stashKey);
  static const Stashes& GetEverything();
};
