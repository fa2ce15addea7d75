#include "games/restaurant/rivals/UserRestaurantProfile.h"

#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/model/LDQGameEconHelper.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(UserRestaurantProfile) {
  Field("id", &UserRestaurantProfile::serverId);
  Field("avatar", &UserRestaurantProfile::avatarId);
  FIELDS(name);
  Field("fbid", &UserRestaurantProfile::facebookId);
  FIELDS(level, credits, stars, shields);
}

// Counted across runs: the revenge list knows its rivals by their ids.
static int NextRivalId() {
  constexpr std::string_view kRivalsMade = "ldq_rivals_made";
  const int made = std::max(0, Prefs::GetInt(kRivalsMade)) % 1'000'000'000 + 1;
  Prefs::SetInt(kRivalsMade, made);
  return -made;
}

UserRestaurantProfile UserRestaurantProfile::CreateDummyProfile(int baseLevel, bool forAttack,
                                                                int objectAmount) {
  UserRestaurantProfile rival;
  rival.level = std::clamp(baseLevel, 1, LDQGameEcon::playerMaxLevel);
  rival.isDummyAccount = true;
  rival.serverId = NextRivalId();
  rival.avatarId = Random().Below(RaidAvatars::kCount);
  rival.name = Format("Player{0}", Random().FromTo(1000, 9999));
  rival.credits = LDQGameEconHelper::GetRaidTreasureAmount(rival.level, 0);
  rival.map = objectAmount == kRandomObjects
                  ? LDQGameEconHelper::CreateDummyMap(rival.level, forAttack ? 1 : 0, forAttack)
                  : LDQGameEconHelper::CreateFTUXDummyMap(rival.level, objectAmount);
  return rival;
}

void UserRestaurantProfile::ProgressMapForAttack() {
  map = LDQGameEconHelper::ProgressMapForAttack(level, map);
}

void UserRestaurantProfile::Decode(const Json& json, TemplateModel) {
  EncodableModel::Decode(json, TemplateModel::Server);
  if (json.Has("map")) map = Map::Decode(json["map"]).value_or(Map());
  autoCreated = json["auto_created"].Bool(autoCreated);
}

void UserRestaurantProfile::Merge(const EncodableModel& other) {
  EncodableModel::Merge(other);
  if (const auto* const profile = dynamic_cast<const UserRestaurantProfile*>(&other))
    map = profile->map;
}

Json UserRestaurantProfile::EncodeStored() const {
  return Json()
      .Set("serverId", serverId)
      .Set("avatarId", avatarId)
      .Set("name", name)
      .Set("facebookId", facebookId)
      .Set("level", level)
      .Set("credits", credits)
      .Set("stars", stars)
      .Set("shields", shields)
      .Set("map", map.EncodeStored())
      .Set("IsDummyAccount", IsDummyAccount());
}

UserRestaurantProfile UserRestaurantProfile::DecodeStored(const Json& json) {
  UserRestaurantProfile profile;
  profile.serverId = json["serverId"].Int();
  profile.avatarId = json["avatarId"].Int();
  profile.name = json["name"].Text(profile.name);
  profile.facebookId = json["facebookId"].Text();
  profile.level = std::max(1, json["level"].Int());
  profile.credits = json["credits"].Decimal();
  profile.stars = json["stars"].Int();
  profile.shields = json["shields"].Int();
  profile.map = Map::Decode(json["map"]).value_or(Map());
  profile.isDummyAccount = json["IsDummyAccount"].Bool();
  return profile;
}

}  // namespace Larderlux
