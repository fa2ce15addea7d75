/*
 * Enters the daily coins for other games in the program's test of winnings: a folder stands for an
 * installed game, and the popup must pay its 20 coins although the start was offline.
 */
#include "device/apps/InstalledAppsPlugin.h"
#include "engine/data/Files.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace moregamesWon({
    "features/moregames",
    GameId::Lexomire,
    45,
    WonAndPaidTest::Break::kOfflineStart,
    [](WonAndPaidTest& player) {
      Files::MakeFolder(player.folder_ / "data/Pocketril");
      InstalledAppsPlugin::UpdateInstalledApps();
      player.Wait(1);
      player.Open("WGMoreGamesPopup");
    },
    [](WonAndPaidTest& player) {
      player.Until([] {  // the list of apps, for which somebody has to ask
        return !InstalledAppsPlugin::PackagesToCheck().empty() && InstalledAppsPlugin::Fetched();
      });
      return player.CollectIn("WGMoreGamesPopup", "Collect");
    },
    "20",
});
