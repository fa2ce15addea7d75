/*
 * Keeps rivals by server id and picks targets from two pools that hold ids, not profiles. Fill
 * stores the profiles and their ids together, Pick draws an id and prefers real players, and
 * GetUserProfile turns the id back into the shared profile, giving it a map if it has none. News
 * takes a separate path: ProcessNewsArticles stores the list, reports what is newer than the saved
 * timestamp, moves that timestamp on and then sends the notice that the news has changed.
 */
#include "games/forest/raids/RaidAttackDataController.h"

#include "app/App.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "features/raids/RaidAttackNotifyController.h"
#include "games/forest/model/GVQGameEconHelper.h"
#include "games/forest/model/GVQPlayer.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>

namespace Groveline {

static constexpr std::string_view kProcessed = "gvq_news_lastproc_ts";

// ---- rivals ----

static void AddOrUpdate(std::map<int, Rival>& known, const Rival& profile) {
  // An insert that finds the id taken leaves the old object in place, and the new values are
  // merged into it, so whoever holds that rival sees them. The pointer comparison avoids merging
  // an object into itself.
  const auto [entry, isNew] = known.emplace(profile->serverId, profile);
  if (!isNew && entry->second != profile) entry->second->Merge(*profile);
}

void RaidAttackDataController::AddOrUpdateServerProfileToCache(const Rival& profile) {
  AddOrUpdate(serverProfiles, profile);
}

void RaidAttackDataController::AddOrUpdateDummyProfileToCache(const Rival& profile) {
  AddOrUpdate(dummyProfiles, profile);
}

void RaidAttackDataController::CacheRaidOpponents(const Rivals& profiles, bool isDummies) {
  Fill(cachedOpponentPoolRaid, profiles, isDummies);
}

void RaidAttackDataController::CacheAttackOpponents(const Rivals& profiles, bool isDummies) {
  Fill(cachedOpponentPoolAttack, profiles, isDummies);
}

void RaidAttackDataController::Fill(Pool& pool, const Rivals& profiles, bool isDummies) {
  if (profiles.empty()) return;
  if (!isDummies) pool.clear();
  for (const Rival& profile : profiles) {
    AddOrUpdate(isDummies ? dummyProfiles : serverProfiles, profile);
    pool.push_back(profile->serverId);
  }
}

Rival RaidAttackDataController::Pick(const Pool& pool) const {
  if (pool.empty()) return nullptr;
  Rivals real;
  // Looking an id up may also create the rival's map, so even a pick that is thrown away can fill
  // in profiles.
  for (const int id : pool)
    if (const Rival rival = GetUserProfile(id); rival && !rival->IsDummyAccount())
      real.push_back(rival);
  // Made-up rivals are drawn only if the pool has no real one: with one real and three made-up
  // rivals, the real one is certain.
  return real.empty() ? GetUserProfile(Random().Pick(pool)) : Random().Pick(real);
}

Rival RaidAttackDataController::GetUserProfile(int serverId) const {
  // The server's profiles are searched first, so they win where both maps hold the same id.
  for (const auto* const known : {&serverProfiles, &dummyProfiles})
    if (const auto found = known->find(serverId); found != known->end())
      return ProcessProfileForMissingData(found->second);
  return nullptr;
}

Rival RaidAttackDataController::ProcessProfileForMissingData(Rival profile) {
  const auto* const spots = profile->map.GetForestData();
  // The map is written into the shared profile, so later lookups find the same forest instead of a
  // new random one. The player's own profile is left out, as an empty forest there must not be
  // filled with invented trees.
  if (profile->serverId != GVQPlayer::Instance()->forestServerId && (!spots || spots->empty()))
    profile->map =
        GVQGameEconHelper::CreateMap(profile->level, 0, Random().FloatFromTo(0.3f, 1), false);
  return profile;
}

std::string RaidAttackDataController::Describe(const Pool& pool) const {
  std::vector<std::string> lines;
  for (const int id : pool)
    if (const Rival rival = GetUserProfile(id))
      lines.push_back(Format("<color=#{0}>{1}: lvl{2}</color>",
                             rival->IsDummyAccount() ? "EE0000" : "00EE00", rival->name,
                             rival->level));
  return Join(lines, "\n");
}

// ---- news ----

DateTime RaidAttackDataController::LastProcessedNewsTimestamp() {
  return ReadNewsTime(kProcessed);
}

void RaidAttackDataController::SetLastProcessedNewsTimestamp(DateTime time) {
  WriteNewsTime(kProcessed, time);
}

static Json FactsAbout(const NewsArticle::Sender& sender, std::string_view idName) {
  const bool isMadeUp = sender.deviceId.empty() || Contains(sender.deviceId, "dummy");
  return isMadeUp ? Json::EmptyObject() : Json().Set(idName, sender.userServerId);
}

void RaidAttackDataController::ProcessNewsArticles(std::vector<NewsArticle> news) {
  if (news.empty()) return;
  // A copy is stored before the sort, so the saved list keeps the order in which it came.
  SetNewsArticles(news);
  SortNewestFirst(news);
  auto& notices = *GetOrAdd<RaidAttackNotifyController>();
  const DateTime processed = LastProcessedNewsTimestamp();
  int shields = shieldsInitialCount;
  // Walks from oldest to newest, so that the shields count down as they were used: starting from
  // 2, three blocked attacks report 1, 0 and 0 remaining.
  for (auto article = news.rbegin(); article != news.rend(); ++article) {
    if (article->time <= processed) continue;
    if (Contains(article->message, "attack")) {
      const bool blocked = Contains(article->message, "tried");
      if (blocked) shields = std::max(shields - 1, 0);
      App::Tracker()->track("Attacked", FactsAbout(article->sender, "Attacker ID")
                                            .Set("Shield Used", blocked)
                                            .Set("Shields Remaining", shields));
      notices.Notify(RaidAttackNotifyType::OnAttackReceived);
    } else if (Contains(article->message, "stole")) {
      App::Tracker()->track("Raided", FactsAbout(article->sender, "Raider ID"));
    }
  }
  // Never back: an answer that comes late would have the newer articles reported again.
  SetLastProcessedNewsTimestamp(std::max(processed, news.front().time));
  notices.Notify(RaidAttackNotifyType::OnNewsStatusUpdated);
}

}  // namespace Groveline
