// The club gets points for the apples that a tester grants; and the report of what it was given.

#include "debug/pages/DebugOptions_Player.h"
#include "debug/panel/DebugText.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesTracker.h"

using namespace KVQ::Social::Leagues;

static const Step apples(kAllGames, DebugOptions_Player::hooks().applesChanged, 10, [](int amount) {
  LeaguesManager::ContributePointsFromWinnings(amount, "HACKS", true, false);
});

static const DebugText text("getLeaguesTraceString",
                            [] { return DebugText::Lines(LeaguesTracker::DebugLogicLogs()); });
