/*
 * Registers a purchase that is still pending when the break comes: id_credits1 is bought under
 * "pay pending", and settling afterwards must bring its 240.
 */
#include "economy/purchases/Checkout.h"
#include "tests/program/WonAndPaid.h"
#include "ui/windows/WGWindowManager.h"

static const WonPlace purchasesWon({
    "economy/purchases",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kTwoDays,
    [](WonAndPaidTest& player) {
      player.Do("pay pending");
      Checkout::Buy(WGWindowManager::Instance(), *PurchaseModel::Of("id_credits1"));
      player.Wait(2);
    },
    [](WonAndPaidTest& player) { return player.Settle(); },
    "240",
});
