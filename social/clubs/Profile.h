#pragma once
// One club member as the server describes it, and the player's own membership, which exists also
// without a club. Name and motto texts come from other people: escape them before showing them.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "social/clubs/RecordTable.h"

#include <string>

namespace KVQ::Social {

// A merge takes all fields, so a partial answer resets those that it leaves out.
class Profile : public EncodableModel {
 public:
  static constexpr std::string_view kNoName = "Player";

  int ServerId = 0;  // of the membership; every call names the player by it
  std::string Name{kNoName};
  int Level = 1;
  int LifetimeLeaguePoints = 0;
  int LastSeasonLeaguePoints = 0;
  int BestSeasonLeaguePoints = 0;
  int LastSeasonRankInClub = -1;
  int AvatarId = 0;
  DateTime nameChanged, avatarChanged;
  std::string FacebookId;
  bool UseFacebook = false;
  bool IsAdmin = false;
  int GuildServerId = -1;  // -1: no club
  int UserId = 0;
  int firstJoinedClubAt = 0;  // Unix seconds; 0: never
  Decimal leaguePoints;       // of the running season
  bool GuildMaster = false;
  bool Officer = false;   // a co-leader
  int contributedAt = 0;  // Unix seconds of the last gift of coins
  std::string leagueCoins;
  int PendingGuildRequestId = 0;  // the private club that was asked and has not answered
  int requestsToAnswer = 0;       // of players who ask to join, as long as he may let them in
  bool mvp = false;
  Decimal mvpReward;
  int goldenCurrency = 0;
  bool hasSubscriptionActive = false;
  bool isMemberActive = false;
  std::string _wordIQ;

  int GuildMemberId() const { return ServerId; }    // Nothing calls this yet.
  void SetGuildMemberId(int id) { ServerId = id; }  // Nothing calls this yet.
  bool hasJoinedClub() const { return firstJoinedClubAt != 0; }
  DateTime GetContributedAt() const { return DateTime::FromUnixSeconds(contributedAt); }
  Decimal GetLeagueCoins() const { return Json(leagueCoins).Decimal(); }  // 0 until it is known
  float WordIQ();  // Nothing calls this yet. The one that everybody starts with, until it is known.
  void SetWordIQ(float iq);

  friend std::string ToText(const Profile& profile);
};
using ProfilePtr = std::shared_ptr<Profile>;

// Nothing uses this yet. For lists that name each membership by "m_id".
class Profiles : public RecordTable<Profile> {
 public:
  void Update(const Json& profiles, TemplateModel fromModel = TemplateModel::Server) {
    Take(profiles, "m_id", fromModel);
  }
  void AddProfile(int id, const ProfilePtr& toAdd) { AddOrMerge(id, toAdd); }
  void RemoveKnownProfile(int id) { Remove(id); }
};

}  // namespace KVQ::Social
