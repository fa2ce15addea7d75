#pragma once
// A club and a membership as the server keeps them. Times are Unix seconds; 0 is never.

#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "server/people/People.h"

#include <tuple>

struct Club {
  static constexpr int kNone = -1;
  static constexpr int kTopTier = 1, kBottomTier = 15;

  int id = 0;
  std::string name, motto;
  int crest = 0;
  bool closed = false;      // a leader or co-leader lets people in
  int64_t requirement = 0;  // golden currency
  int tier = kBottomTier, group = 0;
  int64_t coins = 0;  // all that was ever given; the level follows from it
  Decimal multiplier{"1.0"};
  int64_t leftPoints = 0;  // earned this season by members who have gone since
  int64_t totalPoints = 0, totalPrizes = 0;
  int seasons = 0;
  int bestMember = 0;  // of the last season
  int64_t founded = 0;
  int64_t livedUntil = 0;  // the seeded members' deeds are written down up to here

  // In the order of the table.
  auto Columns() {
    return std::tie(id, name, motto, crest, closed, requirement, tier, group, coins, multiplier,
                    leftPoints, totalPoints, totalPrizes, seasons, bestMember, founded, livedUntil);
  }
};

// Everybody has one, in a club or not.
struct Member {
  enum Role { kPlain, kCoLeader, kLeader };

  int id = 0;
  std::string player;  // the id of a real one
  std::string name = "Player";
  int avatar = 0;
  int club = Club::kNone;
  int role = kPlain;
  int64_t joined = 0;
  int64_t coins = 0, gaveAt = 0;  // to this club; the last time to any

  // ---- only of real players; see League::PointsOf ----
  int level = 1;
  int64_t golden = 0;
  std::string socialId;
  bool showsSocialPicture = false, hasFirstReward = true;
  int64_t firstJoined = 0;
  int64_t points = 0, earnedAt = 0;
  int64_t pastPoints = 0, lastPoints = 0, bestPoints = 0;
  int lastRank = -1;
  int64_t rewardedDay = 0;
  DateTime nameChanged, avatarChanged;
  DateTime wished;  // to be where he is

  const Person* seeded = nullptr;  // none for a real player

  bool HasEarned() const { return points + pastPoints > 0; }  // asked of real players

  auto Columns() {
    return std::tie(id, player, name, avatar, club, role, joined, coins, gaveAt, level, golden,
                    socialId, showsSocialPicture, hasFirstReward, firstJoined, points, earnedAt,
                    pastPoints, lastPoints, bestPoints, lastRank, rewardedDay, nameChanged,
                    avatarChanged, wished);
  }
};

// Somebody and a club that are not together yet.
struct ClubRequest {
  enum Kind { kAsked, kInvited, kDeclined };

  int id = 0, club = 0, member = 0, kind = kAsked;
  int64_t at = 0;

  auto Columns() { return std::tie(id, club, member, kind, at); }
};
