/*
 * Maps a club to the server's fields and keeps its members, requests to join, chat and log in step
 * with later answers. Members are kept by server id, so the same person from two answers lands in
 * one entry. Requests are decoded from the club's invites; accepting or rejecting one goes to the
 * server through the LeaguesDataController and then changes the club without waiting for the
 * reply. Level data is looked up in LeaguesEconomy.
 */
#include "social/clubs/Guild.h"

#include "social/clubs/LeaguesEconomy.h"
#include "social/clubs/LeaguesManager.h"

namespace KVQ::Social::Leagues {

// The texts are the server's keys and must stay as they are when a member is renamed. Tier, group
// and rank are listed without a text, so there the member's own name matters.
DESCRIBE_AS("Social.Guild", Guild) {
  Field("name", &Guild::Name);
  Field("avatar", &Guild::AvatarId);
  Field("motto", &Guild::Motto);
  FIELDS(tier, group, rank);
  Field("max_members", &Guild::maximumMembers);
  Field("private", &Guild::InviteRequired);
  Field("vip_req", &Guild::requiredVIPLevel);
  Field("id", &Guild::ServerId);
  Field("member_count", &Guild::MemberCount);
  Field("points", &Guild::LeaguePoints);
  Field("points_multiplier", &Guild::LeaguePointsMultiplier);
  Field("coins", &Guild::LeagueContributedCoins);
  Field("total_coins", &Guild::TotalRewardedCoins);
  Field("total_points", &Guild::TotalPoints);
  Field("event_points", &Guild::EventPoints);
  Field("total_leagues", &Guild::TotalLeagues);
  Field("level", &Guild::guildLevel);
  Field("active_members", &Guild::ActiveMemberCount);
}

// The master must not be null, for his profile is marked here. The new club has ServerId 0 until
// one is set.
GuildPtr Guild::Create(std::string_view guildName, int guildIcon, std::string_view motto,
                       const ProfilePtr& guildMaster, bool requiresInvite, int vipLevelRequired) {
  const auto guild = std::make_shared<Guild>();
  guild->Name = guildName;
  guild->AvatarId = guildIcon;
  guild->Motto = motto;
  guild->guildMaster = guildMaster;
  guild->InviteRequired = requiresInvite;
  guild->requiredVIPLevel = vipLevelRequired;
  guildMaster->GuildMaster = true;
  return guild;
}

void Guild::Destroy() {
  guildMaster = nullptr;
  members.Clear();
}

std::string ToText(const Guild& guild) {
  return Format("[Guild: {0}]", guild.Encode());
}

// ---- levels ----

const GuildLevel& Guild::Level() const {
  return LeaguesEconomy::GetCurrentLevel(guildLevel);
}

const GuildLevel& Guild::NextLevel() const {
  return LeaguesEconomy::GetNextLevel(guildLevel);
}

// Adds up the first currentLevel entries. If the table asks for 100, 200, 300 and 400 coins, level
// 3 gives 600; a level past the end gives the whole 1000, and 0 or less gives 0.
Decimal Guild::ProgressThisLevel(int currentLevel) {
  const std::vector<GuildLevel>& levels = LeaguesEconomy::GuildLevels;
  Decimal sum;
  for (int i = 0; i < std::min<int>(currentLevel, levels.size()); ++i)
    sum += levels[i].CoinSupportRequired();
  return sum;
}

// ---- members ----

int Guild::GetRankInGuildById(int id) const {
  // Sorts a copy, highest first. Members with (points, coins) of (50, 10), (50, 30) and (20, 99)
  // rank 2, 1 and 3. Full ties keep the table's order, so two equals still get different ranks.
  std::vector<ProfilePtr> ranked = members.Values();
  std::ranges::stable_sort(ranked, std::greater<>(), [](const ProfilePtr& member) {
    return std::pair(member->leaguePoints, member->GetLeagueCoins());
  });
  const auto found = std::ranges::find(ranked, members.Find(id));
  return found == ranked.end() ? 0 : static_cast<int>(found - ranked.begin()) + 1;
}

void Guild::AddMember(const ProfilePtr& toAdd) {
  if (!toAdd) return;
  members.AddOrMerge(toAdd->ServerId, toAdd);
  if (toAdd->GuildMaster) guildMaster = toAdd;
}

// MemberCount and guildMaster are not touched.
void Guild::RemoveMember(const ProfilePtr& toRemove) {
  if (toRemove) members.Remove(toRemove->ServerId);
}

void Guild::MergeMembers(const GuildMembers& toMerge) {
  // GetMembers returns a copy, so removing from the table does not disturb this loop.
  for (const ProfilePtr& member : GetMembers())
    if (!toMerge.Find(member->ServerId)) RemoveMember(member);
  for (const ProfilePtr& member : toMerge) members.AddOrMerge(member->ServerId, member);
}

void GuildMembers::UpdateMembers(const std::vector<GuildJoinRequestPtr>& requests) {
  for (const GuildJoinRequestPtr& request : requests)
    AddOrMerge(request->sender->ServerId, request->sender);
}

std::string ToText(const GuildMembers& members) {
  Json all = Json::EmptyObject();
  for (const ProfilePtr& member : members) all.Set(Concat(member->ServerId), member->Encode());
  return Format("[GuildMembers] {0}", all);
}

// ---- requests to join ----

void Guild::MergeInvites(const Json& invitesToParse) {
  // The list is built anew, so requests that the server no longer names disappear.
  pendingRequests.clear();
  for (const Json& invite : invitesToParse) {
    if (!invite["membership"].IsObject()) continue;
    // Locking the weak pointer gives null for a club that no shared pointer holds, where
    // shared_from_this would throw. Such a request can still be answered, but changes no club.
    AddInviteRequest(std::make_shared<GuildJoinRequest>(GuildMembers::Decode(invite["membership"]),
                                                        weak_from_this().lock()));
    // The request's own id lies beside the membership, not in it.
    pendingRequests.back()->ServerId = invite["id"].Int();
  }
}

void GuildJoinRequest::AcceptRequest() {
  const GuildJoinRequestPtr self = shared_from_this();  // the club may be its last holder
  LeaguesManager::DAO()->AcceptGuildRequest(self);
  // If the club is gone by now, only the server hears of it.
  if (const GuildPtr guild = requestedGuild.lock()) {
    guild->AddMember(sender);
    guild->RemoveInvite(self);
  }
}

void GuildJoinRequest::RejectRequest() {
  const GuildJoinRequestPtr self = shared_from_this();
  LeaguesManager::DAO()->RejectGuildRequest(self);
  if (const GuildPtr guild = requestedGuild.lock()) guild->RemoveInvite(self);
}

// ---- chat and log ----

static Conversation LinesOf(const Json& list) {
  Conversation lines;
  for (const Json& line : list) lines.push_back(line.Text());
  return lines;
}

void Guild::MergeChat(const Json& toParse) {
  chat = LinesOf(toParse);
}

void Guild::MergeLog(const Json& toParse) {
  log = LinesOf(toParse);
}

}  // namespace KVQ::Social::Leagues
