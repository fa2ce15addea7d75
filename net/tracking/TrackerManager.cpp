/*
 * Hands each event to the trackers in the order they were added. They share one Json, so the order
 * decides who sees whose additions. An event is dropped while the server connection is not
 * allowed, and waits with TrackingComponent if it comes before the start is finished.
 */
#include "net/tracking/TrackerManager.h"

#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/play/Driver.h"
#include "engine/play/Journal.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "net/tracking/TrackingComponent.h"

#include <algorithm>

TrackerManager* TrackerManager::Instance() {
  static TrackerManager& manager = PerWorld();
  return &manager;
}

static Journal tracked;
static const DriverCommand trackedCommand(
    "tracked", "[NAME]", "the events tracked since the last time asked, or those of one name",
    [](Driver&, const std::string& name) { return DriverAnswer::Of(tracked.Take("event", name)); },
    DriverCommand::kFromAfar);

void TrackerManager::addTracker(const std::shared_ptr<Tracker>& tracker) {
  if (std::ranges::count(trackers_, tracker) == 0) trackers_.push_back(tracker);
}

void TrackerManager::AddMissing(Json& facts, const Json& extra) {
  for (const auto& [name, value] : extra.Members())
    if (!facts.Has(name)) facts.Set(name, value);
}

bool TrackerManager::StaysOnDevice() {
  return CompanyDevices::CompanyDevice() && !CompanyDevices::TrackingAllowed;
}

void TrackerManager::track(std::string_view eventName, Json data) {
  if (!ServerHandler::AllowServerConnection()) return;
  if (data.IsNull()) data = Json::EmptyObject();
  const bool stays = StaysOnDevice();
  // Events that stay on the device need not wait for the start.
  if (!stays && !TrackingComponent::hasFinishedInitializing()) {
    Log::Warning(eventName, " Attempted to be Tracked before TrackingComponent Init!");
    // The name is copied because a string_view may not outlive this call. The replay enters track
    // again and so passes all checks anew.
    return TrackingComponent::WhenInitialized(
        [name = std::string(eventName), data] { Instance()->track(name, data); });
  }
  for (const auto& tracker : trackers_) {
    // Stashed before this tracker can add its own facts.
    if (stays) tracker->stash("Tracker", eventName, data);
    if (!stays || tracker->hearsEverything) tracker->track(eventName, data);
  }
  // After the loop, so that the journal also has what trackers added.
  tracked.Add(Json().Set("event", eventName).Set("properties", data));
}

bool TrackerManager::find(std::string_view eventName) const {
  for (const auto& tracker : trackers_)
    for (const Tracker::Entry& entry : tracker->entries())
      if (entry.name == eventName && entry.count > 0) return true;
  return false;
}
