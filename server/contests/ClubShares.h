#pragma once
// What the members of a club bring to one of its events. A player takes part for one club in a run:
// the one in which they first reported something.

#include "server/clubs/Clubs.h"
#include "server/contests/Standings.h"

class ClubShares {
 public:
  static void Enlist(ServerCall& call, Json& progress);  // at an upload
  static bool PlaysFor(const Json& progress, const ClubSummary& club);

  // Of each member who plays for it, unsorted: progress[name], or `perLevel` for a seeded one.
  static std::vector<Standing> Of(ServerCall& call, const EventRun& run, const ClubSummary& club,
                                  std::string_view name, double perLevel);
  static int64_t Sum(const std::vector<Standing>& shares);
  // The caller's club, unless they play for another or came after the end.
  static std::optional<ClubSummary> CallersClub(ServerCall& call, const EventRun& run);
};
