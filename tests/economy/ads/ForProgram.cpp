/*
 * Registers a watched free-hint video, which must gain 25, with the won-and-paid checks, and this
 * directory with the store checks. The player first waits for a loaded video, or Watch could find
 * none.
 */
#include "economy/ads/ApplovinMaxPlugin.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
#include "ui/windows/Doors.h"

static const WonPlace adsWon({
    "economy/ads",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kHome,
    [](WonAndPaidTest& player) {
      player.Until([] { return ApplovinMaxPlugin::Instance()->IsVideoAvailable(); });
      player.Do("ad watched");
      Doors::Open("FreeHint");
      player.Tap("Prompt/Watch");
      player.Do("idle");
      player.Wait(1);
    },
    [](WonAndPaidTest& player) { return player.Gain(); },
    "25",
});

static const NoWayToStore adsStore({"economy/ads"});
