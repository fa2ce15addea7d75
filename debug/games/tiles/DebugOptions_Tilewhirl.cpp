// The home page of the letter-tile game.

#include "debug/pages/HomeRows.h"
#include "debug/panel/DebugPage.h"
#include "games/tiles/play/ZVTMainController.h"

namespace {

// Offers the tile game's actions and refuses the two that solve something once nothing is left to
// solve. The test wants a main controller, a level not yet completed and at least one available
// word.
bool IsOpen() {
  const KVQ::Tilewhirl::ZVTMainController* const game =
      KVQ::Tilewhirl::ZVTMainController::Instance();
  return game && !game->isLevelCompleted && !game->availableWords.empty();
}

class DebugOptions_Tilewhirl : public BrannochDebugOptionsParent<DebugOptions_Tilewhirl> {
  void List(DebugRows& rows) override {
    constexpr const char* kOver = "The level is over.";
    ListHomeRows(rows);

    rows.In("Game");
    rows.Button("GrantExtraWord", "Grant A Word", 100,
                &KVQ::Tilewhirl::ZVTMainController::Hack_GrantWord)
        .Needs(IsOpen, kOver);
    // The row itself comes from the main page; only the condition is added here.
    rows.AsOnMain("CompleteLevel", 105).Needs(IsOpen, kOver);
    rows.AsOnMain("DailyBonus", 113);
    rows.AsOnMain("DisplayLevelInfo", 113);

    rows.In("Debug");
    rows.AsOnMain("Show", 302);
  }
};

const DebugPage::Entry<DebugOptions_Tilewhirl> page(Games{GameId::Tilewhirl});

}  // namespace
