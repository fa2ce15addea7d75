#pragma once
// Where every feature reports what happens, through App::Tracker():
//
//   App::Tracker()->track(Events::WG_LEVEL_START, facts);
//
// Each outside service has a tracker that takes what it has use for. Nothing leaves the device
// while the game server forbids it, nor from a test device unless somebody allows it there. Events
// from before the trackers are ready wait for them.

#include "engine/data/Json.h"
#include "net/tracking/Tracker.h"

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class TrackerManager {
 public:
  static TrackerManager* Instance();

  // Nothing calls this yet. In the order in which they get each event.
  const std::vector<std::shared_ptr<Tracker>>& Trackers() const { return trackers_; }
  void addTracker(const std::shared_ptr<Tracker>& tracker);  // once
  void removeTracker(const std::shared_ptr<Tracker>& tracker) { std::erase(trackers_, tracker); }

  // Each tracker sees what those before it have added.
  void track(std::string_view eventName, Json data = {});
  void track(std::string_view eventName, std::string_view propertyName, Json propertyValue) {
    track(eventName, Json().Set(propertyName, std::move(propertyValue)));
  }
  // Nothing calls these yet. Not again before the next start of the game.
  void trackOnce(std::string_view eventName, Json data = {}) {
    if (trackOnceEventsFired_.emplace(eventName).second) track(eventName, std::move(data));
  }
  void trackOnce(std::string_view eventName, std::string_view propertyName, Json propertyValue) {
    trackOnce(eventName, Json().Set(propertyName, std::move(propertyValue)));
  }

  // These reach all trackers at any time.
  using Text = std::string_view;
  void identify(Text id) { TellAll(&Tracker::identify, id); }
  void peopleProperty(Text name, Text value) { TellAll(&Tracker::peopleProperty, name, value); }
  void superProperty(Text name, Text value) { TellAll(&Tracker::superProperty, name, value); }
  void increment(Text name, Text value) { TellAll(&Tracker::increment, name, value); }
  void peopleIncrement(Text name, Text value) { TellAll(&Tracker::peopleIncrement, name, value); }
  // `data` may hold the store's record of the purchase as "Purchase_Info". Not from test devices.
  void trackCharge(Text amount, const Json& data) {
    if (!StaysOnDevice()) TellAll(&Tracker::trackCharge, amount, data);
  }

  // What a caller adds to the facts of an event, but for what they hold already.
  static void AddMissing(Json& facts, const Json& extra);
  static bool StaysOnDevice();                  // a test device from which nobody allowed to send
  bool find(std::string_view eventName) const;  // was it sent? Only test devices know.

 private:
  void TellAll(auto told, const auto&... facts) {
    for (const auto& tracker : trackers_) ((*tracker).*told)(facts...);
  }

  std::vector<std::shared_ptr<Tracker>> trackers_;
  std::set<std::string, std::less<>> trackOnceEventsFired_;
};
