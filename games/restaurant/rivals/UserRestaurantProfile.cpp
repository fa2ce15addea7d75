/*
 * Makes up rivals and converts restaurant profiles to and from JSON. The described fields go
 * through the base class, while the map is carried by hand in Decode, Merge and EncodeStored, so a
 * change to how it is kept must touch all three.
 */
#include "games/restaurant/rivals/UserRestaurantProfile.h"

#include "app/player/Prefs.h"
#include "games/restaurant/model/LDQGameEconHelper.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(UserRestaurantProfile, RivalProfile) {
  FIELDS(credits, stars);
}

// Counted across runs: the revenge list knows its rivals by their ids.
static int NextRivalId() {
  constexpr std::string_view kRivalsMade = "ldq_rivals_made";
  // Runs from 1 to 1,000,000,000 and then starts at 1 again, so the negated id fits an int. A
  // negative stored count is treated as 0, which gives -1.
  const int made = std::max(0, Prefs::GetInt(kRivalsMade)) % 1'000'000'000 + 1;
  Prefs::SetInt(kRivalsMade, made);
  return -made;
}

UserRestaurantProfile UserRestaurantProfile::CreateDummyProfile(int baseLevel, bool forAttack,
                                                                int objectAmount) {
  UserRestaurantProfile rival;
  // Clamped first, because the treasure and the map below are both worked out from this level.
  rival.level = std::clamp(baseLevel, 1, LDQGameEcon::playerMaxLevel);
  rival.MakeUp(NextRivalId());
  rival.credits = LDQGameEconHelper::GetRaidTreasureAmount(rival.level, 0);
  rival.map = objectAmount == kRandomObjects
                  ? LDQGameEconHelper::CreateDummyMap(rival.level, 0, forAttack)
                  : LDQGameEconHelper::CreateFTUXDummyMap(rival.level, objectAmount);
  return rival;
}

void UserRestaurantProfile::ProgressMapForAttack() {
  map = LDQGameEconHelper::ProgressMapForAttack(level, map);
}

bool UserRestaurantProfile::Decode(const Json& json, TemplateModel source) {
  // A JSON without a map leaves the present one alone, but a map that cannot be read replaces it
  // with an empty one. The return value speaks only for the base fields.
  if (json.Has("map")) map = Map::Decode(json["map"]).value_or(Map());
  return RivalProfile::Decode(json, source);
}

void UserRestaurantProfile::Merge(const EncodableModel& other) {
  EncodableModel::Merge(other);
  // Another kind of model leaves the map untouched, while a profile with an empty map empties this
  // one too.
  if (const auto* const profile = dynamic_cast<const UserRestaurantProfile*>(&other))
    map = profile->map;
}

Json UserRestaurantProfile::EncodeStored() const {
  return Encode(TemplateModel::Keystash)
      .Set("map", map.EncodeStored())
      .Set("IsDummyAccount", IsDummyAccount());
}

UserRestaurantProfile UserRestaurantProfile::DecodeStored(const Json& json) {
  UserRestaurantProfile profile;
  profile.Decode(json, TemplateModel::Keystash);
  // A stored level that is zero or negative is raised to 1, the lowest that CreateDummyProfile
  // gives.
  profile.level = std::max(1, profile.level);
  profile.isDummyAccount = json["IsDummyAccount"].Bool();
  return profile;
}

}  // namespace Larderlux
