/*
 * Registers the waterfall sale as a place to buy: its window is opened, paid through Buy and
 * expected to bring 2900.
 */
#include "events/waterfall/WGWaterfallSaleManager.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace waterfallWon({
    "events/waterfall",
    GameId::Lexomire,
    28,
    WonAndPaidTest::Break::kOfflineStart,
    [](WonAndPaidTest& player) {
      WGWaterfallSaleManager::Instance()->ShowPopup(false, {});
      player.Wait(0.6);
      player.Pay("Buy");
    },
    [](WonAndPaidTest& player) { return player.Settle(); },
    "2900",
});
