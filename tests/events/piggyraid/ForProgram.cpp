/*
 * Registers a payment scenario for the raid's bank: the callback raises the event, puts 600 coins
 * straight in, opens the window from the event button and pays for Open.
 */
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace piggyraidWon({
    "events/piggyraid",
    GameId::Lexomire,
    28,
    WonAndPaidTest::Break::kLink,
    [](WonAndPaidTest& player) {
      player.Do("event PiggyBankRaid");
      PiggyBankRaidEventHandler::Instance->SetPiggyBankCoins(600);
      player.Wait(0.5);
      player.Tap("Events/Event");
      player.Do("until PiggyBankRaidPopup");
      player.Wait(0.5);
      player.Pay("Open");
    },
    [](WonAndPaidTest& player) { return player.Settle(); },
    "600",
});
