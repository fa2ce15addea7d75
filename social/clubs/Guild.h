#pragma once
// A club as the server describes it, with its members, open requests, chat and log. The club
// screens read these records as they stand in the LeaguesDataController.

#include "social/clubs/GuildTier.h"
#include "social/clubs/Profile.h"

namespace KVQ::Social::Leagues {

class Guild;
struct GuildLevel;
using GuildPtr = std::shared_ptr<Guild>;

// Oldest first. Chat: "sender:message", or "|text" from the club itself. Log: "left|right".
using Conversation = std::vector<std::string>;

// Nothing uses this yet.
struct GuildMessage {
  GuildMessage(std::string message, DateTime time, ProfilePtr sender = nullptr)
      : message(std::move(message)), sentAt(time), sender(std::move(sender)) {}

  std::string message;
  DateTime sentAt;
  ProfilePtr sender;
};

// Somebody asks to be let into a private club.
class GuildJoinRequest : public std::enable_shared_from_this<GuildJoinRequest> {
 public:
  enum class Status { Pending = 1, Accepted };

  GuildJoinRequest(ProfilePtr requestingMember, const GuildPtr& requestingGuild)
      : sender(std::move(requestingMember)), requestedGuild(requestingGuild) {}

  ProfilePtr sender;
  std::weak_ptr<Guild> requestedGuild;  // which holds this request
  int ServerId = 0;

  // Both tell the server, and change the club at once.
  void AcceptRequest();
  void RejectRequest();
};
using GuildJoinRequestPtr = std::shared_ptr<GuildJoinRequest>;

class GuildMembers : public RecordTable<Profile> {
 public:
  void UpdateMembers(const Json& guildMembers, TemplateModel fromModel = TemplateModel::Server,
                     int excludeId = -1) {
    Take(guildMembers, "id", fromModel, excludeId);
  }
  void UpdateMembers(const std::vector<GuildJoinRequestPtr>& requests);  // their senders

  friend std::string ToText(const GuildMembers& members);
};

class Guild : public EncodableModel, public std::enable_shared_from_this<Guild> {
 public:
  // Makes the profile a leader, but no member.
  static GuildPtr Create(std::string_view guildName, int guildIcon, std::string_view motto,
                         const ProfilePtr& guildMaster, bool requiresInvite, int vipLevelRequired);
  static int RandomIcon() { return 1; }  // Nothing calls this yet.

  std::string Name;
  int AvatarId = 0;
  std::string Motto;
  int tier = static_cast<int>(GuildTier::Bronze_VI);
  int group = 0;
  int rank = 0;  // in its group, from 1
  int maximumMembers = 0;
  bool InviteRequired = false;
  int requiredVIPLevel = 0;  // golden currency that a newcomer must have
  int ServerId = 0;
  int MemberCount = 0;
  Decimal LeaguePoints;
  Decimal LeaguePointsMultiplier{"1.0"};
  std::string LeagueContributedCoins;
  std::string TotalRewardedCoins;
  Decimal TotalPoints;
  int EventPoints = 0;
  int TotalLeagues = 0;
  int guildLevel = 1;
  int ActiveMemberCount = 0;

  // These come with answers of their own, and a merge leaves them alone.
  ProfilePtr guildMaster;  // may be none
  GuildMembers members;
  std::vector<GuildJoinRequestPtr> pendingRequests;
  Conversation chat, log;

  Decimal LeaguePointsFinal() const { return (LeaguePoints * LeaguePointsMultiplier).Floor(); }
  const GuildLevel& Level() const;
  const GuildLevel& NextLevel() const;  // the same object as Level() at the top
  // Both 0 until they are known.
  Decimal GetLeagueContributedCoins() const { return Json(LeagueContributedCoins).Decimal(); }
  // Nothing calls this yet.
  Decimal GetTotalRewardedCoins() const { return Json(TotalRewardedCoins).Decimal(); }
  static Decimal ProgressThisLevel(int currentLevel);  // all the coins that it took to get there

  std::vector<ProfilePtr> GetMembers() const { return members.Values(); }
  int GetRankInGuildById(int id) const;  // from 1, by points and then coins; 0 for a stranger
  void AddMember(const ProfilePtr& toAdd);
  void RemoveMember(const ProfilePtr& toRemove);
  void AddInviteRequest(GuildJoinRequestPtr toAdd) { pendingRequests.push_back(std::move(toAdd)); }
  void RemoveInvite(GuildJoinRequestPtr toRemove) { std::erase(pendingRequests, toRemove); }

  // Afterwards the club holds just what is given.
  void MergeMembers(const GuildMembers& toMerge);  // Nothing calls this yet.
  void MergeInvites(const Json& invitesToParse);
  void MergeChat(const Json& toParse);
  void MergeLog(const Json& toParse);
  void Destroy();

  friend std::string ToText(const Guild& guild);
};

class Guilds : public RecordTable<Guild> {
 public:
  // Removes none.
  void Update(const Json& guilds, TemplateModel fromModel = TemplateModel::Server) {
    Take(guilds, "id", fromModel);
  }
  void AddGuild(int id, const GuildPtr& toAdd) { AddOrMerge(id, toAdd); }
  void RemoveKnownGuild(int id) { Remove(id); }
};

}  // namespace KVQ::Social::Leagues
