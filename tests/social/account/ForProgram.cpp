/*
 * Registers one static WonPlace that submits an address as a player would and later collects "150"
 * in the same window.
 */
#include "tests/program/WonAndPaid.h"

static const WonPlace accountWon({
    "social/account",
    GameId::Lexomire,
    51,
    WonAndPaidTest::Break::kTwoDays,
    [](WonAndPaidTest& player) {
      player.Open("WGEmailCollectPopup");
      player.Tap("AddressField");
      player.Do("type ann@mail.example");
      player.Tap("Submit");
    },
    [](WonAndPaidTest& player) { return player.CollectIn("WGEmailCollectPopup", "Collect"); },
    "150",
});
