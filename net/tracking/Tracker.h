#pragma once
// Passes events on to one outside service. It gets only those on its list; what a service has no
// use for is left out here. TrackerManager feeds all trackers; features never call them directly.

#include "engine/data/Json.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Tracker {
 public:
  virtual ~Tracker() = default;

  // ---- the list; filled before the first event ----
  // Some services take a single fact of an event: then `propertyName` says which.
  void AddEvent(std::string_view eventName, std::string_view propertyName = {});
  // Nothing calls this yet. Every event in whose name the (extended POSIX) regular expression is
  // found; always with a single fact.
  void AddPattern(std::string_view pattern, std::string_view propertyName);
  // No outside service but a test tool: it gets every event, also those that stay on the device.
  bool hearsEverything = false;
  bool listens(std::string_view eventName) {
    return FindEntry(eventName) || FindPattern(eventName);
  }

  void track(std::string_view eventName, Json& data);
  void stash(std::string_view trackerName, std::string_view eventName, const Json& data);

  // ---- what reaches the service; each tracker overrides what its service knows ----
  virtual void identify(std::string_view id) { (void)id; }
  // `data` goes on to the next tracker afterwards, with what this one adds.
  virtual void trackEvent(std::string_view eventName, Json& data) = 0;
  virtual void trackEvent(std::string_view eventName, std::string_view propertyName,
                          std::string_view propertyValue) {
    Json data = Json().Set(propertyName, propertyValue);
    trackEvent(eventName, data);
  }
  virtual void increment(std::string_view, std::string_view) {}
  virtual void peopleIncrement(std::string_view, std::string_view) {}
  virtual void peopleProperty(std::string_view, std::string_view) {}
  virtual void superProperty(std::string_view, std::string_view) {}  // sent with all later events
  virtual void trackCharge(std::string_view amount, const Json& data) { (void)amount, (void)data; }

  // ---- for the debug panel ----
  struct Entry {
    std::string name;  // of the event, or the pattern
    std::string propertyName;
    int count = 0;  // how often it was sent; test devices only
    std::function<bool(const std::string& eventName)> isIn;  // of a pattern
  };
  const std::vector<Entry>& entries() const { return entries_; }
  void ClearCounters();  // Nothing calls this yet.

  bool isEventTrackingWorking = false;  // the service took an event

 private:
  Entry* FindEntry(std::string_view eventName);
  Entry* FindPattern(std::string_view eventName);

  std::vector<Entry> entries_;
};
