/*
 * Keeps a short list of recent events for each tracker in one shared map, which callers read by
 * reference.
 */
#include "net/reports/LogStash.h"

#include "engine/scene/World.h"

static constexpr size_t MaxPerStash = 20;

static LogStash::Stashes& stashes = PerWorld();

void LogStash::Stash(std::string_view stash, std::string_view eventToTrack,
                     const Json& properties) {
  auto& events = stashes[std::string(stash)];
  // Counts on from the newest entry, so numbers keep rising after old entries drop out: 20 is
  // followed by 21.
  const int index = events.empty() ? 1 : events.front().index + 1;
  events.insert(events.begin(), {std::string(eventToTrack), properties, index});
  if (events.size() > MaxPerStash) events.pop_back();
}

const std::vector<TrackedEvent>* LogStash::GetStash(std::string_view stashKey) {
  const auto found = stashes.find(stashKey);
  return found == stashes.end() ? nullptr : &found->second;
}

const LogStash::Stashes& LogStash::GetEverything() {
  return stashes;
}
