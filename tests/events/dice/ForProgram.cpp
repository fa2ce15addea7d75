/*
 * Registers the dice event as won by saving one gift as due, which then reaches the player by a
 * notice.
 */
#include "events/dice/SnakesAndLaddersEventHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent snakesAndLaddersWon({
    "events/dice",
    GameId::Lexomire,
    "SnakesAndLadders",
    [](WGEventHandler& event) {
      auto& progress = As<SnakesAndLaddersEventHandler>(event).eventProgress;
      progress.GiftDue = 1;
      progress.SaveToJSON();
    },
    WonEvent::Comes::kByNotice,
});
