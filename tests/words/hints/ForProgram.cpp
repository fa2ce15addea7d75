/*
 * Registers two scenarios for the program tests: a hint bought before a two-day break, and the way
 * from the hint button to the store.
 */
#include "app/player/Prefs.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace hintsWon({
    "words/hints",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kTwoDays,
    [](WonAndPaidTest& player) {
      Prefs::UsedHint(false);
      Prefs::SetHasUsedHintPicker(true);
      Prefs::SetHasUsedHintMega(true);
      player.EnterLevel();
      player.Tap("Hint");
    },
    [](WonAndPaidTest& player) {
      player.EnterLevel();
      // One letter and -120 together show that the bought hint is kept and paid just once.
      return Concat(WonAndPaidTest::LettersShown(), " ", player.Gain());
    },
    "1 -120",
});

static const WayToStore hintsStore({"words/hints", GameId::Lexomire, 60, "Hint",
                                    StoreVisitor::End::kPending,
                                    [](StoreVisitor& player) { player.EnterLevel(); }});
