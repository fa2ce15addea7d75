// What a player does for themselves: the first request, the profile, points, lists, and the ways
// into a club.

#include "server/Tables.h"
#include "server/clubs/ClubCall.h"
#include "server/limits/Limits.h"
#include "server/users/Users.h"

#include <algorithm>

namespace {

using enum Caller;
constexpr auto MemberError = ClubCall::Error;

constexpr size_t kMemberRoutesNameLetters = 20, kListLength = 25;
constexpr int kMostPoints = 1'000'000;  // of one report

Json Begin(ClubCall& asked) {
  League& league = asked.league;
  // Bronze, silver, gold, platinum, diamond, master.
  Json counts;
  for (int below = Club::kBottomTier; const int best : {10, 7, 4, 3, 2, 1}) {
    counts.Add(std::ranges::count_if(league.clubs, [&](const auto& one) {
      return one.second.tier >= best && one.second.tier <= below;
    }));
    below = best - 1;
  }
  return asked.WithHisClub()
      .Set("economy", league.economy.ForGame())
      .Set("clubs_counts", counts)
      .Set("refresh_intervals", Json().Set("normal", 30).Set("slow", 50));
}
const Route kBegin("GET", "/api/league/clubs", For<kAnybody, Begin>);

// ---- the profile ----

// False when the player has changed it since, on another device. A game's clock may be ahead.
bool IsLatest(const Json& change, DateTime now, DateTime& last) {
  DateTime time;
  FromText(change.Text(), time);
  time = std::min(time, std::max(now, last));
  last = std::max(last, time);
  return time == last;
}

Json UpdateProfile(ClubCall& asked) {
  Member& me = asked.me;
  if (const std::string name = PlainText(asked["name"].Text(), kMemberRoutesNameLetters, "|:");
      IsLatest(asked["name_changed"], asked.call.now, me.nameChanged) && !name.empty())
    me.name = name;
  if (const int avatar = asked["avatar"].Int(-1);
      IsLatest(asked["avatar_changed"], asked.call.now, me.avatarChanged) && avatar >= 0 &&
      avatar < People::kAvatars)
    me.avatar = avatar;
  me.level = std::max(asked["level"].Int(me.level), 1);
  me.golden = std::max<int64_t>(asked["golden_currency"].Long(me.golden), 0);
  me.socialId = PlainText(asked["fbid"].Text(me.socialId), 64);
  me.showsSocialPicture = asked["use_fb_pic"].Int(me.showsSocialPicture) != 0;
  me.hasFirstReward = asked["first_rew"].Bool(me.hasFirstReward);
  asked.league.Save(me);
  // Rankings and raids show the player by these.
  Users::Write(asked.call, me.player,
               Users::Find(asked.call, me.player)
                   .Set("profile_name", me.name)
                   .Set("profile_avatar_id", me.avatar));
  return {};
}
const Route kChangeProfile("PUT", "/api/league/memberships/*", For<kNamed, UpdateProfile>);

// For testers. "fields" names what is set back, with commas between; without it, all of these. How
// often a member may give is a rule towards the club, and stays.
Json Reset(ClubCall& asked) {
  Member& me = asked.me;
  const std::vector<std::string> fields = Split(asked["fields"].Text(), ",", EmptyParts::Drop);
  const auto wanted = [&](std::string_view field) {
    return fields.empty() || std::ranges::count(fields, field, Trim);
  };
  if (wanted("guild_id")) asked.league.Leave(me);
  if (wanted("points")) me.points = me.rewardedDay = 0;
  if (wanted("golden_currency")) me.golden = 0;
  if (wanted("first_club_joined_at")) me.firstJoined = 0;
  asked.league.Save(me);
  return {};
}
const Route kReset("PUT", "/api/league/resets/*", For<kNamed, Reset>);

// No game sells a paid membership.
Json BuyPro(ClubCall&) {
  return MemberError("Not allowed");
}
Json CollectPro(ClubCall&) {
  return MemberError("Nothing to collect");
}
const Route kBuyPro("POST", "/api/league/memberships/*/pro", For<kNamed, BuyPro>);
const Route kCollectPro("POST", "/api/league/memberships/*/pro/collect", For<kNamed, CollectPro>);

// ---- points ----

const Tables kPointsTables("club_points_told",
                           {"CREATE TABLE club_points_told (game TEXT, player TEXT, device TEXT,"
                            " time INTEGER, points INTEGER, PRIMARY KEY (game, player, device))"});

// A device tells of its points until it hears that they have arrived. Another one, which has taken
// over its open order, may have told of some by then.
int NotToldBefore(ClubCall& asked, int points) {
  const std::string device = asked["device"].Text();
  if (device.empty() || asked["time"].IsNull()) return points;
  const int64_t time = asked["time"].Long();
  const auto told = asked.call.database.Run(
      "SELECT points FROM club_points_told WHERE game = ? AND player = ? AND device = ? AND"
      " time = ?",
      asked.call.game, asked.me.player, device, time);
  const int before = told.empty() ? 0 : Json(told[0][0]).Int();
  asked.call.database.Run("INSERT OR REPLACE INTO club_points_told VALUES (?, ?, ?, ?, ?)",
                          asked.call.game, asked.me.player, device, time, std::max(points, before));
  return std::max(points - before, 0);
}

// They count for the club that the player is in, whichever the game believes that to be. The first
// of a day bring a member a reward.
Json TakePoints(ClubCall& asked) {
  Member& me = asked.me;
  const int sent = std::min(asked["points"].Int(), kMostPoints);
  if (sent < 1) return MemberError("Invalid amount");
  const int fresh =
      Limits::Part(asked.call, "earn club points", me.player, "", NotToldBefore(asked, sent));
  const int64_t today = asked.league.now() / League::kDay;
  const bool isFirst = fresh > 0 && me.club != Club::kNone && me.rewardedDay != today;
  if (isFirst) me.rewardedDay = today;  // saved with the points
  asked.league.Earn(me, fresh);
  if (fresh > 0) TellOfPoints(asked.call, fresh);
  if (!isFirst) return {};
  // By its day the game knows one that it had when the clock was ahead.
  return Json().Set("reward", asked.league.economy.dailyReward()).Set("rewards", Json().Add(today));
}
const Route kClubPoints("POST", "/api/league/clubs/*/points", For<kAnybody, TakePoints>);
const Route kOwnPoints("POST", "/api/league/clubs/non_club_points", For<kAnybody, TakePoints>);

// ---- lists ----

// The profile is sent less often than the player's record, so either may be ahead.
int64_t GoldenOf(const ClubCall& asked) {
  return std::max(asked.me.golden, Users::Find(asked.call, asked.me.player)["stars"].Long());
}

Json ListOf(League& league, std::vector<Club*> clubs) {
  if (clubs.size() > kListLength) clubs.resize(kListLength);
  return Json().Set("guilds", league.ForGame(clubs));
}

// Those in which real players earn points first, then from the bottom tier up.
Json Open(ClubCall& asked) {
  League& league = asked.league;
  std::vector<Club*> open = league.OpenTo(GoldenOf(asked));
  std::erase(open, league.FindClub(asked.me.club));
  std::ranges::sort(open, std::greater<>(), [&](const Club* club) {
    return std::tuple(std::ranges::any_of(league.Roster(*club), &Member::HasEarned), club->tier,
                      -club->id);
  });
  return ListOf(league, open);
}
const Route kOpenClubs("GET", "/api/league/clubs/open", For<kAnybody, Open>);

Json Search(ClubCall& asked) {
  const std::string start = ToLower(asked["q"].Text());
  std::vector<Club*> found;
  for (auto& [id, club] : asked.league.clubs)
    if (!start.empty() && ToLower(club.name).starts_with(start)) found.push_back(&club);
  std::ranges::sort(found, {}, &Club::name);
  return ListOf(asked.league, found);
}
const Route kSearch("GET", "/api/league/clubs/search", For<kAnybody, Search>);

// The group of a club; or, with no club in the address, the first group of a tier.
const Route kRanks("GET", "/api/league/clubs/*/ranks", [](ServerCall& call) {
  if (!Users::IsPlayed(call)) return MemberError("Forbidden");
  League& league = League::Of(call);
  const Club* const club = league.FindClub(Json(call.names[0]).Int());
  return ListOf(league, club ? league.Standings(club->tier, club->group)
                             : league.Standings(call.query["tier"].Int(), 0))
      .Set("success", true);
});

// A club that has closed is answered without "guild", so that the player still learns where they
// are.
Json Show(ClubCall& asked) {
  if (!asked.club) return {};
  Json answer =
      asked.WithClub(*asked.club).Set("memberships", asked.league.MembersForGame(*asked.club));
  const bool decides = asked.InClub() && asked.me.role != Member::kPlain;
  return answer.Set("invites",
                    decides ? asked.league.RequestsForGame(*asked.club) : Json::EmptyArray());
}
const Route kShowClub("GET", "/api/league/clubs/*", For<kAnybody, Show>);

// ---- into a club ----

// An invitation opens every door but that of a full club.
Json Enter(ClubCall& asked, Club* club) {
  League& league = asked.league;
  if (!asked.IsLastWish()) return asked.WithHisClub();
  if (!club) return MemberError("Club not found");
  if (club->id == asked.me.club) return asked.WithClub(*club);
  if (!league.FindRequest(asked.me.id, ClubRequest::kInvited, club->id)) {
    if (club->closed) return MemberError("Private club").Set("guild", club->id);
    if (club->requirement > GoldenOf(asked))
      return MemberError("Vip level required").Set("guild", club->id);
  }
  if (!league.HasSeatFor(asked.me, *club)) return MemberError("Club is full");
  if (!asked.MayStill("join a club")) return ClubCall::TooMuch();
  league.Join(asked.me, *club);
  return asked.WithClub(*club);
}

Json JoinClub(ClubCall& asked) {
  return Enter(asked, asked.club);
}
const Route kJoin("POST", "/api/league/clubs/*/join", For<kAnybody, JoinClub>);

// One request at a time. The player stays where they are until it is accepted.
Json Ask(ClubCall& asked) {
  League& league = asked.league;
  Club* const club = league.FindClub(asked["guild_id"].Int());
  if (!club || !club->closed || club->id == asked.me.club ||
      league.FindRequest(asked.me.id, ClubRequest::kInvited, club->id))
    return Enter(asked, club);
  if (!asked.IsLastWish()) return asked.WithHisClub();
  if (club->requirement > GoldenOf(asked))
    return MemberError("Vip level required").Set("guild", club->id);
  if (!league.HasSeatFor(asked.me, *club)) return MemberError("Club is full");
  if (const ClubRequest* const former = league.FindRequest(asked.me.id, ClubRequest::kAsked))
    league.DropRequests(asked.me.id, former->club);
  league.AddRequest(club->id, asked.me.id, ClubRequest::kAsked);
  return {};
}
const Route kAsk("POST", "/api/league/invites", For<kAnybody, Ask>);

Json Invitations(ClubCall& asked) {
  League& league = asked.league;
  if (asked.me.club == Club::kNone) league.InviteNewcomer(asked.me);
  std::vector<Club*> hosts;
  for (const ClubRequest& request : league.requests)
    if (request.member == asked.me.id && request.kind == ClubRequest::kInvited)
      hosts.push_back(league.FindClub(request.club));
  return ListOf(league, hosts);
}
const Route kInvitations("GET", "/api/league/memberships/*/invites", For<kNamed, Invitations>);

Json AcceptInvitation(ClubCall& asked) {
  const int club = asked["guild_id"].Int();
  if (club != asked.me.club && !asked.league.FindRequest(asked.me.id, ClubRequest::kInvited, club))
    return MemberError("Request not found");
  return Enter(asked, asked.league.FindClub(club));
}
const Route kAcceptInvite("POST", "/api/league/memberships/*/invites/accept",
                          For<kNamed, AcceptInvitation>);

Json DeclineInvitation(ClubCall& asked) {
  const int club = asked["guild_id"].Int();
  if (asked.league.FindClub(club) &&
      asked.league.FindRequest(asked.me.id, ClubRequest::kInvited, club))
    asked.league.AddRequest(club, asked.me.id, ClubRequest::kDeclined);
  return {};
}
const Route kDecline("POST", "/api/league/memberships/*/invites/reject",
                     For<kNamed, DeclineInvitation>);

}  // namespace
