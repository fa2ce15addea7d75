#include "debug/panel/DebugText.h"
#include "events/puzzle/PuzzleCollectionHandler.h"

static const DebugText text("GetPuzzlePoolInfo", []() -> std::string {
  using Handler = PuzzleCollectionHandler;
  if (!Handler::Instance) return "Puzzle Collection event is not present.";
  return Format(
      "<b>Current Puzzle</b>:\n<color=#ffe4e1>{}</color>\n\n"
      "<b>Completed Puzzles</b>:<color=#dda3bc>{}</color>\n\n"
      "<b>All Puzzles</b>:<color=#AAFFBB>{}</color>",
      Handler::CurrentPuzzleName(), Handler::GetCompletedPuzzles(), Handler::GetAllPuzzles());
});
