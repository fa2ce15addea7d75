#pragma once
// What rankings share: people in the order of their scores, and points that games report.

#include "server/events/LiveEvents.h"
#include "server/people/People.h"

struct Standing {
  Person person;
  int64_t score = 0;
  int seat = 0;  // the membership, where it matters
};

class Standings {
 public:
  static constexpr double kApplesPerLevel = 25;  // of a rival with a few good streaks

  // The best first. Of equals the seeded ones come first, so that nobody wins by doing nothing.
  static void Sort(std::vector<Standing>& standings);
  static int RankOf(const std::vector<Standing>& sorted, const std::string& person);  // 0: none
  // With the name and picture of the club profile, if there is one.
  static std::optional<Person> RealPlayer(ServerCall& call, const std::string& id);
  // An entry of "rankings", as call.player sees it.
  static Json Entry(ServerCall& call, const Standing& standing, std::string_view scoreName);

  // Adds sent[name] to progress[name] while the run lasts. A report that names its "total" may come
  // twice or late, and counts once.
  static void TakePoints(ServerCall& call, const EventRun& run, const Json& sent,
                         std::string_view name, Json& progress);
};
