#include "games/trivia/events/QZREventProgression.h"

#include "engine/data/Text.h"

using This = QZREventProgression;

Json This::Stamps() const {
  return Json().Set(KEY_TIMESTAMP, Timestamp).Set(KEY_LAST_PROG_TIMESTAMP, LastProgressTimestamp);
}

void This::ReadShared(const Json& stored) {
  Read(stored, KEY_TIMESTAMP, Timestamp);
  Read(stored, KEY_LAST_PROG_TIMESTAMP, LastProgressTimestamp);
  Read(stored, KEY_EVENT_SHOWN, IsEventShown);
}

void This::Read(const Json& stored, std::string_view key, int& value) {
  if (stored.Has(key)) value = stored[key].Int();
}

void This::Read(const Json& stored, std::string_view key, bool& value) {
  if (stored.Has(key)) value = EqualsIgnoreCase(stored[key].Text(), "true");
}
