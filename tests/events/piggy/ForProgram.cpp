/*
 * Registers a payment scenario: one callback raises the event, gets the first window out of the
 * way, fills the bank by hand and pays for it from within a level, and the other settles the
 * player.
 */
#include "events/piggy/PiggyBankHandler.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace piggyWon({
    "events/piggy",
    GameId::Lexomire,
    28,
    WonAndPaidTest::Break::kHome,
    [](WonAndPaidTest& player) {
      player.Do("event PiggyBank");
      player.EnterLevel();
      player.Does("tap Card/Close");  // it introduces itself, unless something else has asked
      player.PassOtherWindows();
      PiggyBankHandler::Instance->HackSetBundleReady();
      player.Wait(0.5);
      player.Tap("EventButton/Face");
      player.Do("until Buy");
      player.Wait(0.5);
      player.Pay("Buy");
    },
    [](WonAndPaidTest& player) { return player.Settle(); },
    "720",
});
