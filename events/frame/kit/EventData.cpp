/*
 * Wraps a piece of event JSON and unpacks text that holds an object or a list, so every lookup
 * that makes a new EventData is unpacked too.
 */
#include "events/frame/kit/EventData.h"

#include "events/frame/GameEventV2.h"

EventData::EventData(const Json& json) : json_(json) {
  if (json.kind() != Json::Kind::Text) return;
  const Json inside = Json::Parse(json.Text()).value_or(Json());
  // Text that parses to a bare number or word stays text.
  if (inside.IsObject() || inside.IsArray()) json_ = inside;
}

EventData EventData::Economy(const GameEventV2& event) {
  return EventData(event.eventData["economy"]);
}

EventData EventData::Progress(const GameEventV2& event) {
  return EventData(event.eventData["progress"]);
}

std::vector<EventData> EventData::Items() const {
  return std::vector<EventData>(json_.begin(), json_.end());
}

std::string EventData::WithoutEmptyFraction(std::string number) {
  const size_t point = number.find('.');
  // Only zeros may follow the point: "3.0" and "3." become "3", "3.5" stays.
  if (point != number.npos && number.find_first_not_of('0', point + 1) == number.npos)
    number.resize(point);
  return number;
}
