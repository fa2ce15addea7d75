#include "games/restaurant/rivals/LDQRaidAttackDataController.h"

#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"

#include <algorithm>

namespace Larderlux {

static constexpr std::string_view kRaidAttackDataNews = "ldq_news_list",
                                  kRevenge = "ldq_revenge_list";

// ---- news ----

NewsArticle::NewsArticle(const UserRestaurantProfile& rival, LDQOffensiveAction deed, DateTime when,
                         const Decimal& coins)
    : sender{rival.name, rival.avatarId, {}, rival.serverId},
      action(deed == LDQOffensiveAction::RAID     ? kStole
             : deed == LDQOffensiveAction::ATTACK ? kAttack
                                                  : kTried),
      amount(ToText(coins)),
      time(when) {}

Json NewsArticle::Encode() const {
  Json from;
  from.Set("n", sender.name).Set("a", sender.avatarId);
  from.Set("device_id", sender.deviceId).Set("forest_id", sender.userServerId);
  return Json()
      .Set("sndr", from)
      .Set("state", action)
      .Set("amount", amount)
      .Set("time", ToText(time));
}

std::optional<NewsArticle> NewsArticle::Decode(const Json& json) {
  NewsArticle article;
  if (!FromText(json["time"].Text(), article.time)) return {};
  const Json& from = json["sndr"];
  article.sender = {from["n"].Text(), from["a"].Int(), from["device_id"].Text(),
                    from["forest_id"].Int()};
  article.action = json["state"].Text();
  article.amount = json["amount"].Text();
  return article;
}

static void SortNewestFirst(std::vector<NewsArticle>& articles) {
  std::ranges::stable_sort(articles, std::greater(), &NewsArticle::time);
}

const std::vector<NewsArticle>& LDQRaidAttackDataController::NewsArticles() {
  if (newsArticles) return *newsArticles;
  newsArticles.emplace();
  for (const Json& item : Prefs::GetJson(kRaidAttackDataNews))
    if (const auto article = NewsArticle::Decode(item)) newsArticles->push_back(*article);
  SortNewestFirst(*newsArticles);
  return *newsArticles;
}

void LDQRaidAttackDataController::SetNewsArticles(std::vector<NewsArticle> articles) {
  Json list = Json::EmptyArray();
  for (const NewsArticle& article : articles) list.Add(article.Encode());
  Prefs::SetString(kRaidAttackDataNews, list.Write());
  newsArticles = std::move(articles);
}

void LDQRaidAttackDataController::AddToNewsArticles(const NewsArticle& article) {
  std::vector<NewsArticle> articles = NewsArticles();
  articles.push_back(article);
  SortNewestFirst(articles);
  articles.resize(std::min(articles.size(), REVENGE_LIST_COUNT));
  SetNewsArticles(std::move(articles));
}

// ---- revenge ----

const std::vector<UserRestaurantProfile>& LDQRaidAttackDataController::RevengeList() {
  if (revengeList) return *revengeList;
  revengeList.emplace();
  for (const Json& item : Prefs::GetJson(kRevenge))
    if (item.IsObject()) revengeList->push_back(UserRestaurantProfile::DecodeStored(item));
  return *revengeList;
}

void LDQRaidAttackDataController::SetRevengeList(std::vector<UserRestaurantProfile> rivals) {
  Json list = Json::EmptyArray();
  for (const UserRestaurantProfile& rival : rivals) list.Add(rival.EncodeStored());
  Prefs::SetString(kRevenge, list.Write());
  PrefsSerializationManager::SaveKeystash();
  revengeList = std::move(rivals);
}

void LDQRaidAttackDataController::AddRevengeOpponent(const UserRestaurantProfile& rival) {
  std::vector<UserRestaurantProfile> rivals = RevengeList();
  rivals.push_back(rival);
  while (rivals.size() > REVENGE_LIST_COUNT) rivals.erase(rivals.begin());
  SetRevengeList(std::move(rivals));
}

void LDQRaidAttackDataController::RemoveRevengeOpponent(const UserRestaurantProfile& rival) {
  std::vector<UserRestaurantProfile> rivals = RevengeList();
  std::erase_if(rivals, [&](const auto& other) { return other.serverId == rival.serverId; });
  SetRevengeList(std::move(rivals));
}

}  // namespace Larderlux
