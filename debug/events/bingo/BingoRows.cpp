#include "debug/panel/DebugPage.h"
#include "events/bingo/BingoEventHandler.h"

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Word Bingo");
  rows.Edits("GuaranteeNumber", "Guarantee Number", 1, &BingoEventHandler::HackGuaranteeNumber);
  rows.Button("GrantBingo", "Grant a Bingo", 2, &BingoEventHandler::HACKGrantBingo)
      .Needs(BingoEventHandler::IsPlaying, "The bingo is over.");
  rows.Button("GrantAllBalls", "Grant All Balls", 3, &BingoEventHandler::HACKGrantAllBalls)
      .Needs(BingoEventHandler::IsPlaying, "The bingo is over.");
});
