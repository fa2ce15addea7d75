#pragma once
// What levels and chapters have in common as JSON: lists, mechanics, and enumerations, which are
// written as numbers but may also be read by name.

#include "games/blocks/board/LevelMechanic.h"

#include <vector>

namespace Tessarock::LevelJson {

template <NamedEnum E>
E Enum(const Json& json, E fallback = {}) {
  E value = fallback;
  return ::FromText(json.Text(::ToText(json.Int(-1))), value) ? value : fallback;
}

auto List(const Json& json, auto read) {
  std::vector<decltype(read(json))> items;
  for (const Json& item : json) items.push_back(read(item));
  return items;
}

template <class Item, class Write>
Json Array(const std::vector<Item>& items, Write write) {
  Json json = Json::EmptyArray();
  for (const Item& item : items) json.Add(write(item));
  return json;
}

// For the lists that may be absent.
template <class Item, class Write>
Json ArrayOrNull(const std::vector<Item>& items, Write write) {
  return items.empty() ? Json() : Array(items, write);
}

inline LevelMechanicMetadata ReadMechanic(const Json& json) {
  return {Enum<MechanicType>(json["mt"]), json["md"].IsObject() ? json["md"] : Json::EmptyObject()};
}

inline Json WriteMechanic(const LevelMechanicMetadata& mechanic) {
  return Json().Set("mt", int(mechanic.mechanicType)).Set("md", mechanic.mechanicData);
}

}  // namespace Tessarock::LevelJson
