/*
 * Walks the WonAndPaid checks through a subscription, from TicketEntry over a bought ticket to the
 * reward that is collected in WGSubscriptionPopup.
 */
#include "tests/program/WonAndPaid.h"

static const WonPlace subscriptionsWon({
    "economy/subscriptions",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kBack,
    [](WonAndPaidTest& player) {
      player.Tap("TicketEntry");
      player.Do("pay buy");
      player.Tap("Subscribe");
      player.Do("until Reward/Collect");
      player.Wait(0.5);
    },
    [](WonAndPaidTest& player) {
      return player.CollectIn("WGSubscriptionPopup", "Reward/Collect");
    },
    "1000",
});
