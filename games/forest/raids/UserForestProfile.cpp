#include "games/forest/raids/UserForestProfile.h"

#include "engine/data/Random.h"
#include "features/raids/RaidAvatars.h"
#include "games/forest/model/GVQGameEconHelper.h"

#include <algorithm>

namespace Groveline {

// ---- news ----

bool NewsArticle::Sender::IsGenerated() const {
  return deviceId.empty() || Contains(deviceId, "dummy");
}

std::vector<NewsArticle> NewsArticle::DecodeList(const Json& list) {
  std::vector<NewsArticle> articles;
  for (const Json& item : list) {
    const Json& from = item["sndr"];
    NewsArticle article{
        {from["n"].Text(), from["a"].Int(), from["device_id"].Text(), from["forest_id"].Int()},
        item["msg"].Text(),
        {}};
    if (FromText(item["time"].Text(), article.time)) articles.push_back(std::move(article));
  }
  return articles;
}

Json NewsArticle::EncodeList(const std::vector<NewsArticle>& articles) {
  Json list = Json::EmptyArray();
  for (const auto& [from, message, time] : articles) {
    Json sender;
    sender.Set("n", from.name).Set("a", from.avatarId);
    sender.Set("device_id", from.deviceId).Set("forest_id", from.forestId);
    list.Add(Json().Set("sndr", sender).Set("msg", message).Set("time", ToText(time)));
  }
  return list;
}

void NewsArticle::SortNewestFirst(std::vector<NewsArticle>& articles) {
  std::ranges::stable_sort(articles, std::greater(), &NewsArticle::time);
}

// ---- profiles ----

DESCRIBE_AS("Groveline.UserForestProfile", UserForestProfile) {
  Field("id", &UserForestProfile::serverId);
  Field("avatar", &UserForestProfile::avatarId);
  FIELDS(name);
  Field("fbid", &UserForestProfile::facebookId);
  FIELDS(level, acorns, shields);
  Field("raids_sent_count", &UserForestProfile::raidsSent);
  Field("raids_received_count", &UserForestProfile::raidsReceived);
  Field("attacks_sent_count", &UserForestProfile::attacksSent);
  Field("attacks_received_count", &UserForestProfile::attacksReceived);
  Field("offline", &UserForestProfile::isOffline);
}

void UserForestProfile::Decode(const Json& json, TemplateModel source) {
  EncodableModel::Decode(json, source);
  if (json.Has("map")) map = Map::Decode(json["map"]).value_or(Map());
  if (json.Has("news")) news = NewsArticle::DecodeList(json["news"]);
  const std::string made = ToLower(json["auto_created"].Text());
  if (made == "true" || made == "false") autoCreated = made == "true";
}

void UserForestProfile::Merge(const EncodableModel& other) {
  EncodableModel::Merge(other);
  if (const auto* const newer = dynamic_cast<const UserForestProfile*>(&other)) map = newer->map;
}

Rival UserForestProfile::From(const Json& json) {
  const Rival profile = std::make_shared<UserForestProfile>();
  profile->Decode(json);
  return profile;
}

Rivals UserForestProfile::ListFrom(const Json& list) {
  Rivals profiles;
  for (const Json& item : list)
    if (item.IsObject()) profiles.push_back(From(item));
  return profiles;
}

Rival UserForestProfile::CreateDummyProfile(int baseLevel, bool flexibleBaseLevel,
                                            float minTreesNormalized, float maxTreesNormalized) {
  const GVQGameEcon& econ = *GVQGameEcon::Instance();
  const Rival rival = std::make_shared<UserForestProfile>();
  rival->isDummyAccount = true;
  rival->serverId = -Random().FromTo(1, 999);
  rival->avatarId = Random().Below(RaidAvatars::kCount);
  rival->name = Format("Player{0}", Random().FromTo(1000, 9999));
  rival->acorns = Random().FromTo(800, 7999);
  const float draw = Random().FloatFromTo(0, 100);
  rival->shields = draw > econ.attackSuccessRate || draw == 0;
  int level =
      std::max(baseLevel, std::min(econ.rewardWordChestUnlockLevel, econ.mysteryChestUnlockLevel));
  if (flexibleBaseLevel) level += Random().FromTo(-1, 1);
  rival->level = std::clamp(level, 1, static_cast<int>(econ.forests.size()));
  rival->map = GVQGameEconHelper::CreateMap(
      rival->level, 0, Random().FloatFromTo(minTreesNormalized, maxTreesNormalized), true);
  return rival;
}

}  // namespace Groveline
