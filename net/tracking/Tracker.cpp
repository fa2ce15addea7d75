/*
 * Decides which events a service gets and in what form. AddEvent and AddPattern fill one list;
 * track looks there for the exact name, then for a pattern, and calls trackEvent with either all
 * facts or a single one.
 */
#include "net/tracking/Tracker.h"

#include "app/support/CompanyDevices.h"
#include "net/reports/LogStash.h"

#include <regex>

void Tracker::AddEvent(std::string_view eventName, std::string_view propertyName) {
  // The first entry for a name wins: adding it again leaves its propertyName as it was.
  if (FindEntry(eventName)) return;
  entries_.push_back({std::string(eventName), std::string(propertyName)});
}

void Tracker::AddPattern(std::string_view pattern, std::string_view propertyName) {
  const std::string text(pattern);
  entries_.push_back(
      {text, std::string(propertyName), 0,
       [expression = std::regex(text, std::regex::extended)](const std::string& name) {
         return std::regex_search(name, expression);
       }});
}

Tracker::Entry* Tracker::FindEntry(std::string_view eventName) {
  for (Entry& entry : entries_)
    if (!entry.isIn && entry.name == eventName) return &entry;
  return nullptr;
}

Tracker::Entry* Tracker::FindPattern(std::string_view eventName) {
  for (Entry& entry : entries_)
    if (entry.isIn && entry.isIn(std::string(eventName))) return &entry;
  return nullptr;
}

void Tracker::track(std::string_view eventName, Json& data) {
  if (hearsEverything) return trackEvent(eventName, data);
  Entry* entry = FindEntry(eventName);
  // An exact entry without a property gives way to a matching pattern, but stays in use if there
  // is none.
  if (!entry || entry->propertyName.empty()) {
    if (Entry* pattern = FindPattern(eventName)) entry = pattern;
  }
  if (!entry) return;

  if (entry->isIn || !entry->propertyName.empty()) {
    // An event that lacks the wanted fact is neither sent nor counted.
    if (!data.Has(entry->propertyName)) return;
    trackEvent(eventName, entry->propertyName, data[entry->propertyName].Text());
  } else {
    trackEvent(eventName, data);
  }
  if (CompanyDevices::CompanyDevice()) ++entry->count;
}

void Tracker::stash(std::string_view trackerName, std::string_view eventName, const Json& data) {
  if (listens(eventName)) LogStash::Stash(trackerName, eventName, data);
}

void Tracker::ClearCounters() {
  for (Entry& entry : entries_) entry.count = 0;
}
