/*
 * Registers the crown contest as a won event by adding 5000 crowns.
 */
#include "events/crownclash/PvpCrownClashEvent.h"
#include "tests/program/WonEvent.h"

static const WonEvent crownClashPvPWon({
    "events/crownclash",
    GameId::Lexomire,
    "CrownClashPvP",
    [](WGEventHandler& event) { As<PvpCrownClashEvent>(event).AddHackedCrowns(5000); },
});
