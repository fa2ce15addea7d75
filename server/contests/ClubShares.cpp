/*
 * Works out what each member of a club adds to an event run. Enlist writes a club id into a
 * player's progress once, and PlaysFor checks it both when Of lists the shares and when
 * CallersClub looks up the caller's club. Seeded members skip that check, as their scores are
 * computed from time.
 */
#include "server/contests/ClubShares.h"

#include <algorithm>

void ClubShares::Enlist(ServerCall& call, Json& progress) {
  if (progress.Has("club")) return;
  if (const std::optional<ClubSummary> club = Clubs::Of(call, call.player))
    progress.Set("club", club->id);
}

bool ClubShares::PlaysFor(const Json& progress, const ClubSummary& club) {
  // Progress that names no club matches whichever club is asked about, so a member not yet
  // enlisted is still listed.
  return progress["club"].Int(club.id) == club.id;
}

std::vector<Standing> ClubShares::Of(ServerCall& call, const EventRun& run, const ClubSummary& club,
                                     std::string_view name, double perLevel) {
  std::vector<Standing> shares;
  for (const ClubSeat& seat : club.members) {
    if (seat.joined >= run.end) continue;
    if (seat.person.seeded()) {
      // The run and the membership must overlap: in a run over days 1 to 7, one who joined on day
      // 3 scores on day 5 for days 3 to 5.
      const DateTime from = std::max(run.start, seat.joined), to = std::min(call.now, run.end);
      shares.push_back({seat.person, seat.person.Score(from, to, perLevel), seat.id});
    } else if (const Json progress = LiveEvents::Progress(call, run, seat.person.id);
               PlaysFor(progress, club)) {
      shares.push_back({seat.person, progress[name].Int(), seat.id});
    }
  }
  return shares;
}

int64_t ClubShares::Sum(const std::vector<Standing>& shares) {
  int64_t sum = 0;
  for (const Standing& share : shares) sum += share.score;
  return std::min<int64_t>(sum, 999'999'999);
}

std::optional<ClubSummary> ClubShares::CallersClub(ServerCall& call, const EventRun& run) {
  std::optional<ClubSummary> club = Clubs::Of(call, call.player);
  if (!club || !PlaysFor(LiveEvents::Progress(call, run, call.player), *club)) return {};
  const bool cameLate = std::ranges::any_of(club->members, [&](const ClubSeat& seat) {
    return seat.person.id == call.player && seat.joined >= run.end;
  });
  return cameLate ? std::nullopt : club;
}
