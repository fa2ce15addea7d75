#include "games/trivia/events/QZREventProgression.h"

#include "engine/data/Text.h"

Json QZREventProgression::Stamps() const {
  return Json().Set(KEY_TIMESTAMP, Timestamp).Set(KEY_LAST_PROG_TIMESTAMP, LastProgressTimestamp);
}

void QZREventProgression::ReadShared(const Json& stored) {
  Read(stored, KEY_TIMESTAMP, Timestamp);
  Read(stored, KEY_LAST_PROG_TIMESTAMP, LastProgressTimestamp);
  Read(stored, KEY_EVENT_SHOWN, IsEventShown);
}

void QZREventProgression::Read(const Json& stored, std::string_view key, int& value) {
  if (stored.Has(key)) value = stored[key].Int();
}

void QZREventProgression::Read(const Json& stored, std::string_view key, bool& value) {
  if (stored.Has(key)) value = EqualsIgnoreCase(stored[key].Text(), "true");
}
