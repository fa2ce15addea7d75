/*
 * Supplies one won prize to the program tests by spinning SpinKing until the event owes something,
 * since a draw may win nothing.
 */
#include "app/due/Winnings.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent spinKingWon({
    "events/spinking",
    GameId::Lexomire,
    "SpinKing",
    [](WGEventHandler& event) {
      do As<SpinKingEventHandler>(event).Spin();
      while (event.Owes().things.empty());
    },
    WonEvent::Comes::kAnew,
});
