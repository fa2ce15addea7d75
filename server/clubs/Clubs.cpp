/*
 * Gives other subjects a view of the clubs that the League keeps, in structures of their own
 * instead of its records. Find and Of copy a club with its people into a ClubSummary; an empty
 * optional means there is no club. The rest is a pair of hook lists: OnAnswer and OnPoints objects
 * enter a function, and JoinClubAnswer and TellOfPoints call what was entered, in that order.
 */
#include "server/clubs/Clubs.h"

#include "server/clubs/ClubCall.h"

namespace {

// A function's own static is made at the first call, so an object in another file can enter its
// hook while statics are still being set up.
template <class Hook>
std::vector<Hook>& All() {
  static std::vector<Hook> hooks;
  return hooks;
}
using AnswerHook = void (*)(ServerCall&, Json&);
using PointsHook = void (*)(ServerCall&, int);

}  // namespace

Clubs::OnAnswer::OnAnswer(AnswerHook join) {
  All<AnswerHook>().push_back(join);
}

Clubs::OnPoints::OnPoints(PointsHook earned) {
  All<PointsHook>().push_back(earned);
}

void JoinClubAnswer(ServerCall& call, Json& answer) {
  for (const AnswerHook join : All<AnswerHook>()) join(call, answer);
}

void TellOfPoints(ServerCall& call, int points) {
  for (const PointsHook earned : All<PointsHook>()) earned(call, points);
}

std::optional<ClubSummary> Clubs::Find(ServerCall& call, int id) {
  League& league = League::Of(call);
  const Club* const club = league.FindClub(id);
  if (!club) return {};
  ClubSummary summary{id, club->name, club->crest, club->tier, league.economy.SeatsAt(club->coins),
                      {}};
  for (const Member* member : league.Roster(*club))
    summary.members.push_back(
        {member->id, league.PersonOf(*member), DateTime::FromUnixSeconds(member->joined)});
  return summary;
}

std::optional<ClubSummary> Clubs::Of(ServerCall& call, const std::string& player) {
  const Member* const member = League::Of(call).OfPerson(player);
  return member ? Find(call, member->club) : std::nullopt;
}

std::vector<int> Clubs::RivalsOf(ServerCall& call, int id) {
  League& league = League::Of(call);
  std::vector<int> rivals;
  if (const Club* const own = league.FindClub(id))
    for (const auto& [other, club] : league.clubs)
      if (other != id && club.tier == own->tier && club.group == own->group)
        rivals.push_back(other);
  return rivals;
}

void Clubs::JoinProfile(ServerCall& call, Person& player) {
  const Member* const member = League::Of(call).OfPerson(player.id);
  if (!member) return;
  player.level = std::max(player.level, member->level);
  // A name equal to that of a fresh Member means that no club profile was chosen, so name and
  // picture stay. The level has been raised by then.
  if (member->name == Member().name) return;
  player.name = member->name;
  player.avatar = member->avatar;
}

// ---- for people and tests ----

static const Route kShowClubs("GET", "/local/clubs", [](ServerCall& call) {
  League& league = League::Of(call);
  std::vector<Club*> all;
  for (auto& [id, club] : league.clubs) all.push_back(&club);
  return Success().Set("clubs", league.ForGame(all));
});
