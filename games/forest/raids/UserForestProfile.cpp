/*
 * Turns JSON into rivals and back, and makes up rivals on the device. From and ListFrom build
 * shared profiles by way of Decode, while EncodeStored writes a form that Decode can read again.
 * The map and the news are not among the described fields, so Decode, Merge and EncodeStored deal
 * with the map by hand, and Decode with the news.
 */
#include "games/forest/raids/UserForestProfile.h"

#include "engine/data/Random.h"
#include "games/forest/model/GVQGameEconHelper.h"

#include <algorithm>

namespace Groveline {

DESCRIBE_AS("Groveline.NewsArticle", NewsArticle, RaidNewsArticle) {
  Field("msg", &NewsArticle::message);
}
DESCRIBE_AS("Groveline.UserForestProfile", UserForestProfile, RivalProfile) {
  FIELDS(acorns);
  Field("raids_sent_count", &UserForestProfile::raidsSent);
  Field("raids_received_count", &UserForestProfile::raidsReceived);
  Field("attacks_sent_count", &UserForestProfile::attacksSent);
  Field("attacks_received_count", &UserForestProfile::attacksReceived);
  Field("offline", &UserForestProfile::isOffline);
}

bool UserForestProfile::Decode(const Json& json, TemplateModel source) {
  // A key that is missing leaves the present value alone, but a map that is there and cannot be
  // read becomes an empty one.
  if (json.Has("map")) map = Map::Decode(json["map"]).value_or(Map());
  if (json.Has("news")) news = RaidNews<NewsArticle>::Decode(json["news"]);
  return RivalProfile::Decode(json, source);
}

void UserForestProfile::Merge(const EncodableModel& other) {
  EncodableModel::Merge(other);
  // The map is taken over whole, not tree by tree. A model of another kind has none, and then the
  // old map stays.
  if (const auto* const newer = dynamic_cast<const UserForestProfile*>(&other)) map = newer->map;
}

Json UserForestProfile::EncodeStored() const {
  return Encode().Set("map", map.Encode()).Set("auto_created", IsDummyAccount());
}

Rival UserForestProfile::From(const Json& json) {
  const Rival profile = std::make_shared<UserForestProfile>();
  profile->Decode(json);
  return profile;
}

Rivals UserForestProfile::ListFrom(const Json& list) {
  Rivals profiles;
  // Items that are not objects are skipped, so the result may be shorter than the list.
  for (const Json& item : list)
    if (item.IsObject()) profiles.push_back(From(item));
  return profiles;
}

Rival UserForestProfile::CreateDummyProfile(int baseLevel, bool flexibleBaseLevel,
                                            float minTreesNormalized, float maxTreesNormalized) {
  const GVQGameEcon& econ = *GVQGameEcon::Instance();
  const Rival rival = std::make_shared<UserForestProfile>();
  rival->MakeUp(-Random().FromTo(1, 999));
  rival->acorns = Random().FromTo(800, 7999);
  const float draw = Random().FloatFromTo(0, 100);
  // With a success rate of 70, a draw of 85 gives shields and one of 40 gives none. The test for 0
  // matters at a rate of 0, where a draw of exactly 0 would otherwise go without.
  rival->shields = draw > econ.attackSuccessRate || draw == 0;
  // The lower of the two unlock levels is the floor: with 5 and 8, a base level of 2 becomes 5.
  // The shift by one comes afterwards, so a flexible level may still end at 4.
  int level =
      std::max(baseLevel, std::min(econ.rewardWordChestUnlockLevel, econ.mysteryChestUnlockLevel));
  if (flexibleBaseLevel) level += Random().FromTo(-1, 1);
  // The clamp needs at least one forest in the economy, or its upper bound would lie below 1.
  rival->level = std::clamp(level, 1, static_cast<int>(econ.forests.size()));
  rival->map = GVQGameEconHelper::CreateMap(
      rival->level, 0, Random().FloatFromTo(minTreesNormalized, maxTreesNormalized), true);
  return rival;
}

}  // namespace Groveline
