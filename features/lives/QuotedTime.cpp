/*
 * Writes a time as a JSON string and reads it back, taking text that is no JSON as it stands.
 */
#include "features/lives/QuotedTime.h"

#include "engine/data/Json.h"

std::string ToText(const QuotedTime& time) {
  return Json(ToText(DateTime(time))).Write();
}

bool FromText(std::string_view text, QuotedTime& time) {
  const auto json = Json::Parse(text);
  return FromText(json ? json->Text() : std::string(text), static_cast<DateTime&>(time));
}
