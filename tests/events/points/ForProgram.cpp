/*
 * Registers a winning scenario for each of the two madness events in Groveline. Adding 500 points
 * straight to the handler spares playing attacks or raids, and the win comes by notice.
 */
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent attackMadnessWon({
    "events/points",
    GameId::Groveline,
    "AttackMadness",
    [](WGEventHandler& event) { As<AttackMadnessEventHandler>(event).AddPoints(500); },
    WonEvent::Comes::kByNotice,
});

static const WonEvent raidMadnessWon({
    "events/points",
    GameId::Groveline,
    "RaidMadness",
    [](WGEventHandler& event) { As<RaidMadnessEventHandler>(event).AddPoints(500); },
    WonEvent::Comes::kByNotice,
});
