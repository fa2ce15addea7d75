/*
 * Registers a way to win WordBingo: grant a bingo, then save the progression that holds it.
 */
#include "events/bingo/BingoEventHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent wordBingoWon({
    "events/bingo",
    GameId::Lexomire,
    "WordBingo",
    [](WGEventHandler& event) {
      As<BingoEventHandler>(event).HACKGrantBingo();
      As<BingoEventHandler>(event).progression.SaveToJSON();
    },
});
