/*
 * Wins the puzzle event for the program tests by collecting as many pieces as a picture has by
 * default.
 */
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent puzzleCollectionWon({
    "events/puzzle",
    GameId::Lexomire,
    "PuzzleCollection",
    [](WGEventHandler& event) {
      for (int piece = 0; piece < PuzzleCollectionHandler::DEFAULT_PIECES_TOTAL_COUNT; ++piece)
        As<PuzzleCollectionHandler>(event).CollectPiece();
    },
});
