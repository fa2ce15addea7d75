#pragma once
// A setting in which both saves count when two of a player become one (JoinedSave.h). All others
// stay as they are in the one in which more was done. The feature says so beside its key:
//
//   static const JoinedSetting books("player_library_books");
//
// Of each member the fuller one is taken: the higher number, the later time. Where something else
// is fuller, the feature joins the two by itself.

#include "engine/data/Json.h"
#include "engine/data/Lasting.h"

#include <map>
#include <string>

struct JoinedSetting {
  using Join = Json (*)(const Json& own, const Json& other);
  static inline Lasting<std::map<std::string, Join>> All;

  explicit JoinedSetting(std::string_view key, Join join = Fuller) { All().emplace(key, join); }
  static Json Fuller(const Json& own, const Json& other);
  static Json AllOfBoth(const Json& own, const Json& other);  // of two lists, such as of ids
};
