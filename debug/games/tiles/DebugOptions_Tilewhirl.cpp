// The home page of the letter-tile game.

#include "debug/pages/HomeRows.h"
#include "debug/panel/DebugPage.h"
#include "games/tiles/play/ZVTMainController.h"

namespace {

class DebugOptions_Tilewhirl : public BrannochDebugOptionsParent<DebugOptions_Tilewhirl> {
  void List(DebugRows& rows) override {
    ListHomeRows(rows);

    rows.In("Game");
    rows.Button("GrantExtraWord", "Grant A Word", 100,
                &KVQ::Tilewhirl::ZVTMainController::Hack_GrantWord);
    rows.AsOnMain("CompleteLevel", 105);
    rows.AsOnMain("DailyBonus", 113);
    rows.AsOnMain("DisplayLevelInfo", 113);

    rows.In("Debug");
    rows.AsOnMain("Show", 302);
  }
};

const DebugPage::Entry<DebugOptions_Tilewhirl> page(Games{GameId::Tilewhirl});

}  // namespace
