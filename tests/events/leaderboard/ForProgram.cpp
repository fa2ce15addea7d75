/*
 * Describes how the leaderboard is won: the run has expired and rank 2 lies in the tier from 1 to
 * 5, worth 900.
 */
#include "tests/program/WonEvent.h"

static const WonEvent leaderboardWon({
    "events/leaderboard",
    GameId::Lexomire,
    "Leaderboard",
    [](WGEventHandler& event) {
      event.myEvent->inExpireInterval = true;
      WonEvent::Hear(event,
                     R"({"rank": 2, "economy": {"value": [{"min": 1, "max": 5, "rew": 900}]}})");
    },
    WonEvent::Comes::kAnew,
});
