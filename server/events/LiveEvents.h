#pragma once
// The live events of the calling game, for subjects that have more to do than keep a player's
// progress: rankings, opponents, club totals.
//
//   const Route kPool("GET", "/api/game_events/*/raid_pool", [](ServerCall& call) {
//     const std::optional<EventRun> run = LiveEvents::Find(call, call.names[0]);
//     if (!run || run->type != "PiggyBankRaid") return call.Refuse(404);
//     ...

#include "server/Route.h"
#include "server/events/Calendar.h"

class LiveEvents {
 public:
  // Those that have not expired: of the calendar, and those started by hand.
  static std::vector<EventRun> Current(ServerCall& call);
  static std::optional<EventRun> Find(ServerCall& call, std::string_view id);  // past ones too

  // An object, at first the "progress" of the run's data.
  static Json Progress(ServerCall& call, const EventRun& run, const std::string& player);
  static void SetProgress(ServerCall& call, const EventRun& run, const std::string& player,
                          const Json& progress);

  // What one type does differently; each may be left out.
  //
  //   const LiveEvents::Rules kRules("Leaderboard", {.describe = AddRanking});
  struct Rules {
    struct Steps {
      // Takes the upload of call.player into `progress`. Usually each member replaces the kept one.
      void (*upload)(ServerCall& call, const EventRun& run, const Json& sent,
                     Json& progress) = nullptr;
      // Adds to the data that call.player gets, who may be a stranger. "progress" is there already.
      void (*describe)(ServerCall& call, const EventRun& run, Json& data) = nullptr;
      // Its end brings a result: it stays listed for who took part, for up to a month, until a day
      // after they have heard it. "rewarded" says that they have taken it.
      bool hasResult = false;
    };
    Rules(const char* type, Steps steps);
  };
};
