#pragma once
// What rivals have done to the player: the last ten articles of news, and the last ten attackers on
// whom revenge is still to be taken. Both are read when first needed and stored at every change.

#include "engine/scene/Component.h"
#include "features/raids/RaidNews.h"
#include "games/restaurant/rivals/UserRestaurantProfile.h"

namespace Larderlux {

enum class LDQOffensiveAction { RAID = 0, ATTACK = 1, ATTACK_BLOCKED = 2 };

struct NewsArticle : RaidNewsArticle {
  static constexpr std::string_view kStole = "stole", kAttack = "attack", kTried = "tried";

  NewsArticle() = default;
  NewsArticle(const UserRestaurantProfile& rival, LDQOffensiveAction deed, DateTime when,
              const Decimal& coins);

  std::string action, amount;
};

class LDQRaidAttackDataController : public Component {
 public:
  static constexpr size_t REVENGE_LIST_COUNT = 10;

  const std::vector<NewsArticle>& NewsArticles() { return newsArticles.Get(); }  // newest first
  void SetNewsArticles(std::vector<NewsArticle> articles) { newsArticles.Set(std::move(articles)); }
  void AddToNewsArticles(const NewsArticle& article);

  const std::vector<UserRestaurantProfile>& RevengeList();  // as they came
  void SetRevengeList(std::vector<UserRestaurantProfile> rivals);
  void AddRevengeOpponent(const UserRestaurantProfile& rival);
  void RemoveRevengeOpponent(const UserRestaurantProfile& rival);

 private:
  RaidNews<NewsArticle> newsArticles{"ldq_news_list"};
  std::optional<std::vector<UserRestaurantProfile>> revengeList;
};

}  // namespace Larderlux
