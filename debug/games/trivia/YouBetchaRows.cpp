/*
 * Adds a section to the game events page that shows two counters of the betting event and can
 * reset the event.
 */
#include "app/App.h"
#include "app/player/Player.h"
#include "debug/panel/DebugPage.h"
#include "games/trivia/events/betcha/QZRYouBetchaEventHandler.h"

static std::string Dismissals(QZRYouBetchaEventHandler& bets) {
  // The first number is a difference, so a player at level 50 who last bet at 42 reads 8. The
  // second is shown as stored.
  return Format("Levels Since Last Bet {0},Levels To No Longer Show {1}",
                App::Player()->level() - bets.lastLevelBetAt, bets.consecPopupDismissal);
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("You Betcha");
  rows.Shows("YouBetchaConsecutiveDismissial", "You Betcha Current Popup Dismissial Count", 11,
             Dismissals)
      .Otherwise("Event Not Active");
  rows.Button("ResetYouBetcha", "Reset You Betcha", 11,
              &QZRYouBetchaEventHandler::ResetEventProgress);
});
