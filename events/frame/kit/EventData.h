#pragma once
// Reads the data that the server gives an event, which people write by hand. Whatever is missing,
// unreadable or out of range leaves the value as it was, so begin with good defaults:
//
//   const EventData economy = EventData::Economy(*myEvent);
//   economy.Read("levels", levelsToPlay, 1, 500);
//   economy["timer"].Read("seconds", seconds);
//   reward = EventReward::Read(economy["rew"], reward);
//
// Numbers and truth values may come as text, whole numbers as 3.0, objects and lists as JSON text.

#include "engine/data/Json.h"

#include <utility>
#include <vector>

class GameEventV2;

class EventData {
 public:
  explicit EventData(const Json& json = {});
  static EventData Economy(const GameEventV2& event);
  static EventData Progress(const GameEventV2& event);  // what the server has of this player

  const Json& json() const& { return json_; }
  Json json() && { return std::move(json_); }  // of one that nobody keeps
  explicit operator bool() const { return !json_.IsNull(); }
  EventData operator[](std::string_view key) const { return EventData(json_[key]); }
  std::vector<EventData> Items() const;  // of a list

  // Each says whether it changed `value`. For all that FromText knows, and lists of it.
  bool Read(std::string_view key, auto& value) const { return Take(json_[key], value); }
  template <class T>
  bool Read(std::string_view key, T& value, std::type_identity_t<T> least,
            std::type_identity_t<T> most) const {
    T read = value;
    if (!Read(key, read) || read < least || read > most) return false;
    value = read;
    return true;
  }
  template <class T>
  T Get(std::string_view key, T fallback) const {
    Read(key, fallback);
    return fallback;
  }

 private:
  static std::string WithoutEmptyFraction(std::string number);

  template <class T>
  static bool Take(const Json& json, T& value) {
    if (json.IsNull() || json.IsObject() || json.IsArray()) return false;
    if constexpr (std::integral<T>) return FromText(WithoutEmptyFraction(json.Text()), value);
    return FromText(json.Text(), value);
  }
  // All of a list, or nothing.
  template <class T>
  static bool Take(const Json& json, std::vector<T>& values) {
    const EventData list(json);
    std::vector<T> read;
    for (const Json& item : list.json_) {
      T value{};
      if (!Take(item, value)) return false;
      read.push_back(std::move(value));
    }
    if (read.empty()) return false;
    values = std::move(read);
    return true;
  }

  Json json_;
};
