/*
 * Puts a reset button for the season pass's progress on the game events page.
 */
#include "debug/panel/DebugPage.h"
#include "events/season/SeasonPassEventHandler.h"

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("Season Event");
  rows.Button("SeasonEventResetProgress", "Reset Progress", 0,
              &SeasonPassEventHandler::Hack_ResetProgress);
});
