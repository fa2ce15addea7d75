#include "debug/panel/DebugPage.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "events/puzzle/PuzzleCollectionUIController.h"

static void CompletePuzzle(PuzzleCollectionHandler& puzzle) {
  PuzzleCollectionHandler::CurrentPuzzleProgress.Set(
      PuzzleCollectionHandler::Tiles(PuzzleCollectionHandler::DEFAULT_PIECES_TOTAL_COUNT, 1));
  puzzle.HackPuzzleSolution();
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("PuzzleCollection Specific");
  rows.Button("CompletePuzzle", "Complete Puzzle", 1, CompletePuzzle)
      .Needs(PuzzleCollectionUIController::Instance, "Only in a level.");
  rows.Hud("CheckPuzzlePoolHUD", "Check Puzzle Pool", 2, "Puzzle Pool HUD", "GetPuzzlePoolInfo")
      .HidesPanel();
});
