/*
 * Reads and writes the player's own rank, apples and rewarded mark straight through Prefs, with no
 * copy in the object.
 */
#include "events/leaderboard/LeaderboardPlayerInfo.h"

#include "app/player/Prefs.h"
#include "social/identity/SocialManager.h"

// Saved data lies under these exact spellings, ldbd in two and lbd in the third; a renamed key
// would no longer find what is stored.
static constexpr std::string_view kRank = "ldbd_rk", kApples = "ldbd_apple_ct";
static constexpr std::string_view kRewarded = "lbd_rw_plyr";

int LeaderboardPlayerInfo_Self::rank() const {
  return Prefs::GetInt(kRank, -1);
}

void LeaderboardPlayerInfo_Self::SetRank(int rank) {
  Prefs::SetInt(kRank, rank);
}

std::string LeaderboardPlayerInfo_Self::name() const {
  return KVQ::Social::SocialManager::ProfileName();
}

int LeaderboardPlayerInfo_Self::apples() const {
  return Prefs::GetInt(kApples);
}

void LeaderboardPlayerInfo_Self::SetApples(int apples) {
  Prefs::SetInt(kApples, apples);
}

bool LeaderboardPlayerInfo_Self::rewarded() const {
  return Prefs::GetInt(kRewarded) == 1;
}

void LeaderboardPlayerInfo_Self::SetRewarded(bool is) {
  is ? Prefs::SetInt(kRewarded, 1) : Prefs::DeleteKey(kRewarded);
}

// The plain members notifyRankup, rankIndex and reward keep their values.
void LeaderboardPlayerInfo_Self::ClearData() {
  for (const std::string_view key : {kRank, kApples, kRewarded}) Prefs::DeleteKey(key);
}
