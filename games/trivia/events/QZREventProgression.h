#pragma once
// What the trivia events that count by cycle keep of a player: one JSON object in the plain
// settings, with the members that they share around those of each.

#include "events/frame/EventProgression.h"

class QZREventProgression : public EventProgression {
 public:
  static constexpr std::string_view KEY_TIMESTAMP = "timestamp";
  static constexpr std::string_view KEY_LAST_PROG_TIMESTAMP = "last_prog_timestamp";
  static constexpr std::string_view KEY_EVENT_SHOWN = "isEventShown";
  static constexpr std::string_view KEY_EVENT_ID = "eventID";

  int Timestamp = 0;  // the server's, of the cycle
  int LastProgressTimestamp = 0;
  bool IsEventShown = false;

  virtual std::string_view PREF_EVENT_PROG() const = 0;
  void Delete() override { DeleteKey(PREF_EVENT_PROG()); }

 protected:
  Json Stamps() const;  // what each record begins with
  void ReadShared(const Json& stored);
  // What is absent leaves the value as it is; what cannot be read gives 0 or false.
  static void Read(const Json& stored, std::string_view key, int& value);
  static void Read(const Json& stored, std::string_view key, bool& value);
};
