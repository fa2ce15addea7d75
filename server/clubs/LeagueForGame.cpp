// The game resets whatever a record leaves out, so each is always sent whole.

#include "server/clubs/ClubTalk.h"
#include "server/clubs/Clubs.h"
#include "server/clubs/League.h"
#include "server/subscriptions/Subscriptions.h"
#include "server/users/Users.h"

#include <algorithm>

// Turns clubs, memberships and requests into the Json that the game reads. The lists are built
// from the record for one club or one member, so a field changed there changes in each list as
// well. Values that a seeded member has no record of are worked out on copies, and the stored ones
// stay as they are. A club has to be handed over as the object kept in the league, not as a copy,
// because its rank is found by address: the first in the standings gets 1.
Json League::ForGame(const Club& club) {
  const std::vector<Club*> standings = Standings(club.tier, club.group);
  const std::vector<Member*>& roster = Roster(club);
  return Json()
      .Set("id", club.id)
      .Set("name", club.name)
      .Set("avatar", club.crest)
      .Set("motto", ClubTalk::MottoInLanguage(club.motto, language))
      .Set("tier", club.tier)
      .Set("group", club.group)
      .Set("rank", std::ranges::find(standings, &club) - standings.begin() + 1)
      .Set("max_members", economy.SeatsAt(club.coins))
      .Set("private", club.closed)
      .Set("vip_req", club.requirement)
      .Set("member_count", roster.size())
      .Set("points", PointsOf(club))
      .Set("points_multiplier", club.multiplier)
      .Set("coins", ToText(club.coins))
      .Set("total_coins", ToText(club.totalPrizes))
      .Set("total_points", club.totalPoints + PointsOf(club))
      .Set("event_points", 0)
      .Set("total_leagues", club.seasons)
      .Set("level", economy.LevelAt(club.coins))
      .Set("active_members",
           std::ranges::count_if(roster, [&](const Member* member) { return IsActive(*member); }));
}

Json League::ForGame(const std::vector<Club*>& list) {
  Json all = Json::EmptyArray();
  for (const Club* club : list) all.Add(ForGame(*club));
  return all;
}

// Holds a count to what 32 signed bits can carry: 3000000000 becomes 2147483647 instead of
// wrapping round to a negative number. Only the upper end is held.
static int32_t Capped(int64_t count) {
  return static_cast<int32_t>(std::min<int64_t>(count, INT32_MAX));
}

Json League::ForGame(const Member& member) {
  const Person person = PersonOf(member);
  // A copy, so that the figures worked out for a seeded member do not end up in the record.
  Member told = member;
  if (member.seeded) {
    // The score of the whole season before this one: in season 100 it runs from the start of 99 to
    // the start of 100. It serves as the best season too.
    told.lastPoints = told.bestPoints =
        person.Score(DateTime::FromUnixSeconds(StartOf(season_ - 1)),
                     DateTime::FromUnixSeconds(StartOf(season_)), Clubs::kPointsPerLevel);
    // What was earned before the running season, as its points are sent on their own.
    told.pastPoints = GoldenOf(member) - PointsOf(member);
    told.firstJoined = member.joined;
  }
  // Null for somebody without a club, hence the test before the best member is compared.
  const Club* const club = FindClub(member.club);
  const ClubRequest* const asked = FindRequest(member.id, ClubRequest::kAsked);
  // A seeded person's figure follows from the level: level 300 gives 100 + 20 = 120, and from
  // level 1800 on it stays at 220. A player's own text is cut after 16 bytes.
  const std::string iq =
      member.seeded ? ToText(100 + std::min(person.level / 15, 120))
                    : Users::Find(call, member.player)["word_player_iq"].Text().substr(0, 16);
  return Json()
      .Set("id", member.id)
      .Set("u_id", member.id)  // the real one would let others into the account
      .Set("name", member.name)
      .Set("avatar", member.avatar)
      .Set("name_changed", ToText(member.nameChanged))
      .Set("avatar_changed", ToText(member.avatarChanged))
      .Set("level", member.seeded ? person.level : member.level)
      .Set("llp", Capped(told.pastPoints))
      .Set("last_season_lp", Capped(told.lastPoints))
      .Set("best_season_lp", Capped(told.bestPoints))
      .Set("last_season_rank", member.lastRank)
      .Set("fbid", member.socialId)
      .Set("use_fb", member.showsSocialPicture)
      .Set("kvq_cs", false)
      .Set("guild_id", member.club)
      .Set("first_club_joined_at", Capped(told.firstJoined))
      .Set("points", PointsOf(member))
      .Set("leader", member.role == Member::kLeader)
      .Set("co_leader", member.role == Member::kCoLeader)
      .Set("contributed_at", Capped(member.gaveAt))
      .Set("coins", ToText(member.coins))
      .Set("pending", asked ? asked->club : 0)
      .Set("requests", PlayersAsking(member))
      .Set("mvp", club && club->bestMember == member.id)
      .Set("mvp_rew", 0)
      .Set("golden_currency", Capped(GoldenOf(member)))
      .Set("gt_subscription",
           member.seeded ? member.id % 9 == 0 : HoldsSubscription(call, member.player))
      .Set("active", IsActive(member))
      .Set("word_player_iq", iq);
}

Json League::MembersForGame(const Club& club) {
  Json all = Json::EmptyArray();
  for (const Member* member : Ranked(club)) all.Add(ForGame(*member));
  return all;
}

// Players first.
Json League::RequestsForGame(const Club& club) {
  // A copy, since the filter below would otherwise delete the requests of other clubs, and all
  // invitations, from the league itself.
  std::vector<ClubRequest> asked = requests;
  std::erase_if(asked, [&](const ClubRequest& request) {
    return request.club != club.id || request.kind != ClubRequest::kAsked;
  });
  // Stable, so that within the players and within the seeded the oldest request stays first. The
  // member of each request must still exist, as the pointer is used untested.
  std::ranges::stable_partition(
      asked, [&](const ClubRequest& request) { return !FindMember(request.member)->seeded; });
  Json all = Json::EmptyArray();
  for (const ClubRequest& request : asked)
    all.Add(Json().Set("id", request.id).Set("membership", ForGame(*FindMember(request.member))));
  return all;
}
