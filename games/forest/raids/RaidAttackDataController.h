#pragma once
// What the raids know: every rival seen in this run, the two pools from which targets are picked,
// and the player's news, which is kept between runs and reported once.

#include "engine/scene/Component.h"
#include "games/forest/raids/UserForestProfile.h"

#include <map>

namespace Groveline {

class RaidAttackDataController : public Component {
 public:
  // ---- rivals ----
  // One that is known already takes the new values and stays the same object.
  void AddOrUpdateServerProfileToCache(const Rival& profile);
  void AddOrUpdateDummyProfileToCache(const Rival& profile);  // Nothing calls this yet.
  // Made-up rivals join the pool, the server's replace it; an empty list changes nothing.
  void CacheRaidOpponents(const Rivals& profiles, bool isDummies);
  void CacheAttackOpponents(const Rivals& profiles, bool isDummies);
  // A real player, if there is one; none from an empty pool.
  Rival GetRandomRaidOpponent() const { return Pick(cachedOpponentPoolRaid); }
  Rival GetRandomAttackOpponent() const { return Pick(cachedOpponentPoolAttack); }
  Rival GetUserProfile(int serverId) const;
  static Rival ProcessProfileForMissingData(Rival profile);  // one without a map gets one

  // ---- news ----
  const std::vector<NewsArticle>& NewsArticles() { return newsArticles.Get(); }
  void SetNewsArticles(std::vector<NewsArticle> articles) { newsArticles.Set(std::move(articles)); }
  static DateTime LastProcessedNewsTimestamp();
  static void SetLastProcessedNewsTimestamp(DateTime time);
  void ProcessNewsArticles(std::vector<NewsArticle> news);
  int shieldsInitialCount = 0;  // before the attacks of the news to come

  // ---- for the debug pages ----
  std::string QA_RaidPoolIds() const { return Describe(cachedOpponentPoolRaid); }
  std::string QA_AttackPoolIds() const { return Describe(cachedOpponentPoolAttack); }
  Rival QA_myself;

 private:
  using Pool = std::vector<int>;
  void Fill(Pool& pool, const Rivals& profiles, bool isDummies);
  Rival Pick(const Pool& pool) const;
  std::string Describe(const Pool& pool) const;

  std::map<int, Rival> serverProfiles, dummyProfiles;
  Pool cachedOpponentPoolRaid, cachedOpponentPoolAttack;
  RaidNews<NewsArticle> newsArticles{"gvq_news_list"};
};

}  // namespace Groveline
