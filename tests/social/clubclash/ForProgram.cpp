/*
 * Describes a won CrownClashCvC: its handler hears of 70 coins and 7 golden under the id of its
 * own event.
 */
#include "tests/program/WonEvent.h"

static const WonEvent crownClashCvCWon({
    "social/clubclash",
    GameId::Lexomire,
    "CrownClashCvC",
    [](WGEventHandler& event) {
      const Json prize = Json().Set("coins", 70).Set("golden", 7);
      const Json reward = Json().Set("id", event.myEvent->id).Set("reward", prize);
      WonEvent::Hear(event, Json().Set("reward", reward).Write());
    },
    WonEvent::Comes::kAnew,
});
