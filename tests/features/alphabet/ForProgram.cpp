/*
 * Enters the letter collection in two program-wide checks: one completes a collection, saves it
 * and collects its 1000, the other goes from the box's Redraw to the store.
 */
#include "app/player/Player.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace alphabetWon({
    "features/alphabet",
    GameId::Lexomire,
    100,
    WonAndPaidTest::Break::kHome,
    [](WonAndPaidTest& player) {
      Alphabet2Manager::Instance()->QAHACK_CompleteCurrentCollection();
      App::Player()->SaveState();
      player.Open("WGAlphabetCollectionPopup");
    },
    [](WonAndPaidTest& player) { return player.CollectIn("WGAlphabetCollectionPopup", "Collect"); },
    "1000",
});

static const WayToStore alphabetStore({
    "features/alphabet",
    GameId::Lexomire,
    101,
    "Redraw",
    StoreVisitor::End::kCancelled,
    [](StoreVisitor& player) {
      // The box in hand is collected first, so the five drawn letters start from an empty one.
      Alphabet2Manager::Instance()->CollectFTUXBox();
      Alphabet2Manager::Instance()->FillCollectionBoxRandomly(5);
      player.Open("WGAlphabetCollectionBoxPopup");
    },
});
