/*
 * Adds a section to the page of game events that shows the letter bank's multiplier and sets it
 * with one button for each preset.
 */
#include "debug/panel/DebugPage.h"
#include "social/letterbank/LetterBankEventHandler.h"

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Letter Bank");
  rows.Shows("lbMultiplier", "Multiplier:", -1,
             [] { return Concat(LetterBankEventHandler::hack_multiplier, "x"); });
  // The sort number rises with the list, from 1 for 2x to 7 for 50x, so a new preset belongs at
  // its place in the list.
  for (int sort = 1; const int times : {2, 3, 4, 5, 10, 25, 50})
    rows.Button(Concat("lbSet", times, "x"), Concat(times, "x"), sort++,
                [times] { LetterBankEventHandler::hack_multiplier = times; });
});
