/*
 * Joins two JSON values of one setting. Fuller goes down both member by member and takes the
 * greater at the ends, while AllOfBoth appends what the first list lacks. Where kinds differ or
 * both are equal, `own` stays.
 */
#include "app/player/JoinedSetting.h"

#include "app/timing/TrueTime.h"
#include "engine/data/Decimal.h"

#include <unordered_set>

static auto Height(const Json& one) {
  DateTime time;
  FromText(one.Text(), time);
  return std::pair(one.Decimal(), time);
}

// The members of a list have a type, or their place.
Json JoinedSetting::Fuller(const Json& own, const Json& other) {
  if (own.IsNull()) return other;
  if (own.kind() != other.kind()) return own;
  if (own.kind() == Json::Kind::Bool) return own.Bool() || other.Bool();
  if (!own.IsObject() && !own.IsArray()) return Height(own) < Height(other) ? other : own;
  Json all = own;
  for (const auto& [name, value] : other.Members()) all.Set(name, Fuller(own[name], value));
  // Without types, [3, 5] and [4, 1, 2] give [4, 5, 2]. An item whose type isn't found leaves
  // `place` at the end and is appended.
  for (size_t i = 0; i < other.size() && own.IsArray(); ++i) {
    size_t place = i;
    if (other[i].Has("type"))
      for (place = 0; place < all.size() && all[place]["type"] != other[i]["type"];) ++place;
    place < all.size() ? all.Set(place, Fuller(all[place], other[i])) : all.Add(other[i]);
  }
  return all;
}

Json JoinedSetting::AllOfBoth(const Json& own, const Json& other) {
  Json all = own;
  std::unordered_set<std::string> known;  // there may be thousands
  for (const Json& one : own) known.insert(one.Write());
  for (const Json& one : other)
    if (known.insert(one.Write()).second) all.Add(one);
  return all;
}

void Choice::Note() const {
  TrueTime::NoteNow(changed);
}
