#pragma once
// How a record tells which of its members are stored, sent to the game server and taken back from
// it; EasySaver does all three. For the .cpp of a record:
//
//   static const struct GVQPlayerFields : SavedFields<GVQPlayer, Player> {
//     GVQPlayerFields() : SavedFields("GVQPlayer") {
//       Stored<&GVQPlayer::acorns>("gvq_acorns").Quick().Sent("acorns").Taken();
//     }
//   } fields;
//
// Numbers are stored as numbers, lists and maps as JSON, everything else as text.

#include "app/player/Deeds.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/scene/Type.h"

#include <map>
#include <string_view>

template <class T, class Base = void>
class SavedFields : public Describe<T, Base> {
 public:
  explicit SavedFields(std::string_view type) : Describe<T, Base>(type) {}

  template <auto Member>
  SavedFields& Stored(std::string_view key) {
    key_ = name_ = key;
    this->Field(NameOfMember<Member>(), Member);
    return With("stored", key);
  }
  // Only exchanged with the server.
  template <auto Member>
  SavedFields& NotStored() {
    key_ = name_ = {};
    this->Field(NameOfMember<Member>(), Member);
    return *this;
  }

  // The rest is about the member named last.

  // Also in the quick save.
  SavedFields& Quick() { return With("quick", key_); }
  // Says what the player has been taught: to read that is no deed.
  SavedFields& Taught() { return Deeds::lessons().emplace(key_), *this; }
  // Stored so that players can neither read nor change it.
  SavedFields& Secret() { return With("secret"); }
  // What a player has who comes back without a stored value.
  SavedFields& IfMissing(std::string_view text) { return With("if missing", text); }
  // Under that name at the server; without one, under that of the call before, or the key.
  SavedFields& Sent(std::string_view name = {}) { return With("sent", Name(name)); }
  // Comes back with the server's copy of the player. "a.b" stands in the object "a".
  SavedFields& Taken(std::string_view name = {}) { return With("taken", Name(name)); }
  SavedFields& TakenIfHigher(std::string_view name = {}) { return Taken(name).With("if higher"); }
  // Follows the server at every answer, whoever has the newer copy.
  SavedFields& Always(std::string_view name = {}) { return With("always", Name(name)); }
  // A date that travels as seconds since 1970.
  SavedFields& AsSeconds() { return With("seconds"); }

 private:
  SavedFields& With(std::string_view mark, std::string_view value = {}) {
    this->Mark(mark, value);
    return *this;
  }
  std::string_view Name(std::string_view name) { return name_ = name.empty() ? name_ : name; }

  template <auto Member>
  static std::string_view NameOfMember() {
    std::string_view name = __PRETTY_FUNCTION__;  // "... [with auto Member = &Player::email; ...]"
    name = name.substr(name.find("Member = ") + 9);
    name = name.substr(0, name.find_first_of(";])"));
    return name.substr(name.rfind(':') + 1);
  }

  std::string_view key_, name_;  // of the member named last, in the settings and for the server
};

// ---- maps ----

// {"Trash": 1}, or {"size": "1.5"} for whatever is no plain number.
template <class K, class V>
Json MapToJson(const std::map<K, V>& map) {
  Json json = Json::EmptyObject();
  for (const auto& [key, item] : map)
    if constexpr (std::is_arithmetic_v<V>)
      json.Set(ToText(key), item);
    else
      json.Set(ToText(key), ToText(item));
  return json;
}

// Without what doesn't fit.
template <class K, class V>
void MapFromJson(const Json& json, std::map<K, V>& map) {
  map.clear();
  for (const auto& [name, item] : json.Members())
    if (K key{}; FromText(name, key) && !FromText(item.Text(), map[key])) map.erase(key);
}

template <class K, class V>
struct ValueTraits<std::map<K, V>> {
  using Map = std::map<K, V>;
  static ValueType Make() {
    ValueType type;
    type.write = [](const void* value) {
      return MapToJson(*static_cast<const Map*>(value)).Write();
    };
    type.read = [](std::string_view text, void* value) {
      const auto json = Json::Parse(text);
      if (!json || !(json->IsObject() || json->IsNull())) return false;
      MapFromJson(*json, *static_cast<Map*>(value));
      return true;
    };
    type.copy = [](const void* from, void* to, const CopyMap&) {
      *static_cast<Map*>(to) = *static_cast<const Map*>(from);
    };
    return type;
  }
};
