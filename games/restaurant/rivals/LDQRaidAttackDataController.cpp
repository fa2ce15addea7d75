/*
 * Keeps the news and the rivals on whom revenge is due, and writes each list to the prefs when it
 * changes. Additions and removals work on a copy and hand it to the list's setter, so that memory
 * and storage stay alike.
 */
#include "games/restaurant/rivals/LDQRaidAttackDataController.h"

#include "app/player/Prefs.h"

#include <algorithm>

namespace Larderlux {

static constexpr std::string_view kRevenge = "ldq_revenge_list";

// ---- news ----

DESCRIBE(NewsArticle, RaidNewsArticle) {
  // The stored key differs from the member's name. With another key, articles already saved would
  // lose their action.
  Field("state", &NewsArticle::action);
  FIELDS(amount);
}

NewsArticle::NewsArticle(const UserRestaurantProfile& rival, LDQOffensiveAction deed, DateTime when,
                         const Decimal& coins)
    : action(deed == LDQOffensiveAction::RAID     ? kStole
             : deed == LDQOffensiveAction::ATTACK ? kAttack
                                                  : kTried),
      amount(ToText(coins)) {
  sender.name = rival.name;
  sender.avatarId = rival.avatarId;
  sender.userServerId = rival.serverId;
  time = when;
}

void LDQRaidAttackDataController::AddToNewsArticles(const NewsArticle& article) {
  std::vector<NewsArticle> articles = NewsArticles();
  articles.push_back(article);
  SortNewestFirst(articles);
  // After sorting, the cut drops the oldest of eleven, which may be the new one itself. The
  // minimum keeps a short list from being filled up with blank articles.
  articles.resize(std::min(articles.size(), REVENGE_LIST_COUNT));
  SetNewsArticles(std::move(articles));
}

// ---- revenge ----

const std::vector<UserRestaurantProfile>& LDQRaidAttackDataController::RevengeList() {
  if (revengeList) return *revengeList;
  // Filled before reading, so that an empty store counts as read too.
  revengeList.emplace();
  for (const Json& item : Prefs::GetJson(kRevenge))
    if (item.IsObject()) revengeList->push_back(UserRestaurantProfile::DecodeStored(item));
  return *revengeList;
}

void LDQRaidAttackDataController::SetRevengeList(std::vector<UserRestaurantProfile> rivals) {
  Json list = Json::EmptyArray();
  for (const UserRestaurantProfile& rival : rivals) list.Add(rival.EncodeStored());
  Prefs::SetJson(kRevenge, list);
  revengeList = std::move(rivals);
}

// The newest rival goes to the end, so the eleventh pushes out the first, who has waited longest.
void LDQRaidAttackDataController::AddRevengeOpponent(const UserRestaurantProfile& rival) {
  std::vector<UserRestaurantProfile> rivals = RevengeList();
  rivals.push_back(rival);
  while (rivals.size() > REVENGE_LIST_COUNT) rivals.erase(rivals.begin());
  SetRevengeList(std::move(rivals));
}

void LDQRaidAttackDataController::RemoveRevengeOpponent(const UserRestaurantProfile& rival) {
  std::vector<UserRestaurantProfile> rivals = RevengeList();
  // Removes each entry with this server id, not just the first.
  std::erase_if(rivals, [&](const auto& other) { return other.serverId == rival.serverId; });
  SetRevengeList(std::move(rivals));
}

}  // namespace Larderlux
