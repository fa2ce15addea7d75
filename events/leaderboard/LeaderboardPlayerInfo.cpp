#include "events/leaderboard/LeaderboardPlayerInfo.h"

#include "app/player/Prefs.h"
#include "social/identity/SocialManager.h"

using Self = LeaderboardPlayerInfo_Self;
static constexpr std::string_view kRank = "ldbd_rk", kApples = "ldbd_apple_ct";
static constexpr std::string_view kRewarded = "lbd_rw_plyr";

int Self::rank() const {
  return Prefs::GetInt(kRank, -1);
}

void Self::SetRank(int rank) {
  Prefs::SetInt(kRank, rank);
}

std::string Self::name() const {
  return KVQ::Social::SocialManager::ProfileName();
}

int Self::apples() const {
  return Prefs::GetInt(kApples);
}

void Self::SetApples(int apples) {
  Prefs::SetInt(kApples, apples);
}

bool Self::rewarded() const {
  return Prefs::GetInt(kRewarded) == 1;
}

void Self::SetRewarded() {
  Prefs::SetInt(kRewarded, 1);
}

void Self::ClearData() {
  for (const std::string_view key : {kRank, kApples, kRewarded}) Prefs::DeleteKey(key);
}
