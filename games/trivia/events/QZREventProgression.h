#pragma once
// What the trivia events that count by cycle keep of a player: one JSON object in the plain
// settings, with the members that they share around those of each.

#include "app/player/EventProgression.h"

class QZREventProgression : public EventProgression {
 public:
  static constexpr std::string_view KEY_TIMESTAMP = "timestamp";
  static constexpr std::string_view KEY_LAST_PROG_TIMESTAMP = "last_prog_timestamp";
  static constexpr std::string_view KEY_EVENT_SHOWN = "isEventShown";
  static constexpr std::string_view KEY_EVENT_ID = "eventID";

  int Timestamp = 0;  // the server's, of the cycle
  int LastProgressTimestamp = 0;
  bool IsEventShown = false;  // described by each record, which has it in a place of its own

  virtual std::string_view PREF_EVENT_PROG() const = 0;
  std::string_view Key() const override { return PREF_EVENT_PROG(); }
};
