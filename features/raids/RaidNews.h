#pragma once
// What others did to the player, in a game with raids: who and when, the list that is kept between
// runs, and how far the player has read it. A game's own NewsArticle adds what was done.

#include "app/player/Prefs.h"
#include "app/support/EncodableModel.h"
#include "engine/data/DateTime.h"

#include <algorithm>
#include <functional>
#include <optional>

struct RaidNewsArticle : EncodableModel {
  struct Sender : EncodableModel {
    std::string name;
    int avatarId = 0;
    std::string deviceId;
    int userServerId = 0;
  };
  Sender sender;
  DateTime time;  // UTC
};

template <class Article>
class RaidNews {
 public:
  explicit RaidNews(std::string_view key) : key_(key) {}

  static std::vector<Article> Decode(const Json& list) {  // without what has no time
    std::vector<Article> articles;
    for (const Json& item : list) articles.emplace_back().Decode(item);
    std::erase_if(articles, [](const Article& one) { return one.time == DateTime(); });
    return articles;
  }

  // Read when first needed.
  const std::vector<Article>& Get() {
    if (!articles_) articles_ = Decode(Prefs::GetJson(key_));
    return *articles_;
  }
  void Set(std::vector<Article> articles) {
    Json list = Json::EmptyArray();
    for (const Article& article : articles) list.Add(article.Encode());
    Prefs::SetJson(key_, list);
    articles_ = std::move(articles);
  }

 private:
  std::string_view key_;
  std::optional<std::vector<Article>> articles_;
};

template <class Article>
void SortNewestFirst(std::vector<Article>& articles) {
  std::ranges::stable_sort(articles, std::greater(), &Article::time);
}

// Articles have the server's time, which the game's follows a little later. What lies further ahead,
// as after the server's clock was wrong, can't be kept as seen, so it isn't news yet.
DateTime LatestNewsTime();

template <class Article>
int CountNewsSince(DateTime seen, const std::vector<Article>& articles) {
  return static_cast<int>(
      std::ranges::count_if(articles, [seen, latest = LatestNewsTime()](const Article& one) {
        return one.time > seen && one.time <= latest;
      }));
}

// A time in the settings, as a JSON text; the earliest when it is absent or unreadable.
DateTime ReadNewsTime(std::string_view key);
void WriteNewsTime(std::string_view key, DateTime time);

std::string NewsAgeText(TimeSpan age);  // "3h ago"

// What rivals did while the player was away is the first that he hears: the place of its window
// among the StartPopups.
constexpr int kNewsOnArrival = 35;
