#include "debug/panel/DebugPage.h"
#include "events/bingo/BingoEventHandler.h"

using Handler = BingoEventHandler;

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Word Bingo");
  rows.Edits("GuaranteeNumber", "Guarantee Number", 1, &Handler::HackGuaranteeNumber);
  rows.Button("GrantBingo", "Grant a Bingo", 2, &Handler::HACKGrantBingo)
      .Needs(Handler::IsPlaying, "The bingo is over.");
  rows.Button("GrantAllBalls", "Grant All Balls", 3, &Handler::HACKGrantAllBalls)
      .Needs(Handler::IsPlaying, "The bingo is over.");
});
