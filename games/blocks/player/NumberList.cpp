/*
 * Turns a list of whole numbers into JSON text and back.
 */
#include "games/blocks/player/NumberList.h"

#include "engine/data/Json.h"

std::string ToText(const NumberList& list) {
  return JsonList(list).Write();
}

bool FromText(std::string_view text, NumberList& list) {
  const auto json = Json::Parse(text);
  if (!json || !json->IsArray()) return false;
  // Filled apart from the caller's list, so an entry that fails halfway leaves that list
  // untouched.
  NumberList read;
  for (const Json& number : *json)
    if (!FromText(number.Text(), read.emplace_back())) return false;
  list = std::move(read);
  return true;
}
