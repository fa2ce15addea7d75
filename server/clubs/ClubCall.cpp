/*
 * Puts every club request through the same checks and the same ending. Run finds the player and
 * his membership, looks up the club named in the path, checks what the caller may do and hands a
 * ClubCall to the route. An answer without errors is kept in the call, and the player's state and
 * the season are then added to a copy of it. Routes use the other methods to read fields, count
 * against limits and refuse outdated wishes.
 */
#include "server/clubs/ClubCall.h"

#include "server/SettingsFolder.h"
#include "server/limits/Limits.h"
#include "server/users/Users.h"

namespace {

constexpr int64_t kRollingSeconds = 120;  // the first ones of a season, which has no ranking yet

// The player's id tells who is asking. That of a membership proves nothing, as all members see it:
// where a request names one, it has to be the player's own.
Member* SenderOf(ServerCall& call, League& league, std::string_view membership) {
  Member* const player = league.OfPerson(call.player);
  if (!player || player->seeded) return nullptr;
  return membership.empty() || Json(membership).Int() == player->id ? player : nullptr;
}

}  // namespace

const Json& ClubCall::operator[](std::string_view name) const {
  return call.body.Has(name) ? call.body[name] : call.query[name];
}

Json ClubCall::Error(std::string_view text) {
  return Json().Set("success", false).Set("errors", Json().Add(text));
}

bool ClubCall::MayStill(std::string_view deed, int64_t amount) const {
  const std::string to = club ? ToText(club->id) : "";
  return Limits::May(call, deed, me.player, to, amount);
}

Json ClubCall::WithHisClub() const {
  Club* const his = league.FindClub(me.club);
  return his ? WithClub(*his) : Json();
}

bool ClubCall::IsLastWish() const {
  const TimeSpan clocksDiffer = TimeSpan::FromMinutes(1);
  DateTime wished = call.now;
  FromText((*this)["wished"].Text(), wished);
  // A stored wish that is ahead of the server's clock blocks nothing. Otherwise devices may differ
  // by a minute: against a stored 12:00:00, 11:59:30 passes and 11:58:30 is refused. Passing saves
  // the wish, so routes ask this after their checks for errors.
  if (me.wished <= call.now && wished + clocksDiffer < me.wished) return false;
  me.wished = std::min(wished, call.now);
  league.Save(me);
  return true;
}

Json ClubCall::Run(ServerCall& call, Caller caller, Json (*route)(ClubCall&)) {
  // Asked first, for a league is made when it is opened, also for a game that nobody plays.
  if (Users::Find(call, call.player).IsNull()) return Error("Forbidden");
  League& league = League::Of(call);
  const std::string named = call.names.empty() ? "" : call.names[0];
  Member* const me =
      SenderOf(call, league,
               caller == Caller::kNamed
                   ? named
                   : call.body["membership_id"].Text(call.query["membership_id"].Text()));
  if (!me) return Error("Forbidden");

  if (call.outcome.IsNull()) {
    ClubCall asked{call, league, *me, league.FindClub(Json(named).Int())};
    // This relies on the order of Caller: kLeader stands above kMember, so a leader's route gets
    // this check too.
    if (caller >= Caller::kMember && !asked.InClub()) return Error("Forbidden");
    if (caller == Caller::kLeader && me->role != Member::kLeader) return Error("Not allowed");
    const Json outcome = route(asked);
    if (outcome.Has("errors")) return outcome;
    // Null would mean that no route has run yet, so an empty answer is kept as an empty object.
    call.outcome = outcome.IsNull() ? Json::EmptyObject() : outcome;
  }
  Json answer = call.outcome;

  const int64_t seasonStart = League::StartOf(league.season());
  answer.Set("success", true)
      .Set("myself", league.ForGame(*me))
      .Set("first_guild", me->club != Club::kNone && me->joined == me->firstJoined)
      .Set("first_rew", me->hasFirstReward)
      .Set("season", league.season())
      .Set("rolling", league.now() < seasonStart + kRollingSeconds)
      .Set("season_remaining", seasonStart + League::kWeek - league.now());
  Merge(answer, league.TakeSeasonResult(*me));
  JoinClubAnswer(call, answer);
  return answer;
}

std::string PlainText(std::string_view text, size_t letters, std::string_view without) {
  // The cut at 8 bytes a letter, 160 for 20 letters, limits the work on long input; RepairUtf8
  // gets what it leaves of a divided character.
  std::string line = RepairUtf8(text.substr(0, 8 * letters));
  // Without the cast, bytes of UTF-8 letters could count as negative and become blanks.
  for (char& c : line)
    if (static_cast<unsigned char>(c) < ' ' || without.find(c) != without.npos) c = ' ';
  std::vector<std::string> kept = Letters(Trim(line));
  if (kept.size() > letters) kept.resize(letters);
  return Trim(Join(kept, ""));
}
