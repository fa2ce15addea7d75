/*
 * Enters the phrase game in the shared program tests through static objects, which are built
 * before main runs: one place where a win is paid, and two ways to the store, from the start and
 * after a solved level.
 */
#include "games/phrases/play/EntryFee.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace phrasesWon({
    "games/phrases",
    GameId::Saywheel,
    12,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) { player.Tap("Play"); },
    [](WonAndPaidTest& player) { return Concat(EntryFee::Due(), " ", player.Gain()); },
    "0 -500",
});

static const WayToStore phrasesStore({"games/phrases", GameId::Saywheel, 12, "Play",
                                      StoreVisitor::End::kSaleBought, [](StoreVisitor&) {}});

static const WayToStore phrasesStore2({"games/phrases", GameId::Saywheel, 12, "NextPuzzle",
                                       StoreVisitor::End::kClosed, [](StoreVisitor& player) {
                                         // NextPuzzle appears after a solved level, so one is
                                         // played first.
                                         player.EnterLevel();
                                         player.GetTo("solve");
                                         player.GetTo("until NextPuzzle");
                                       }});
