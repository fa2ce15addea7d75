/*
 * Registers the bundles for the program's check of paid prizes, with a schedule of its own and
 * 1500 coins expected from one purchase.
 */
#include "tests/program/WonAndPaid.h"

static const WonPlace bundlesWon({
    "events/bundles",
    GameId::Pocketril,
    40,
    WonAndPaidTest::Break::kBack,
    [](WonAndPaidTest& player) {
      player.Do(R"(knob word_gameplay.lt_sb_v2 {"sch": [{"d": "12/25/2026", "du": "5"}]})");
      player.Open("LimitedTimeBundlesPopup");
      player.Pay("BuyBundle");
    },
    [](WonAndPaidTest& player) { return player.Settle(); },
    "1500",
});
