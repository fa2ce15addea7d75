/*
 * Registers the store with the tests of the whole program through static objects. One opens its
 * screen, by the proxy where levels are quiet and by the manager otherwise; another buys the 720
 * pack there and settles the purchase.
 */
#include "economy/store/GameStoreManager.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/WGStoreProxy.h"
#include "tests/program/Overlays.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static const Overlay storeScreen({
    "store",
    SceneType::Store,
    [] { return true; },
    [] {
      if (HasQuietLevels())
        WGStoreProxy::Open(TrackerPurchasePoints::Lobby_Store);
      else
        GameStoreManager::Instance()->ShowStore({});
    },
});

static const WonPlace storeWon({
    "economy/store",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      WGStoreController::OpenStore(false);
      // The pack can be tapped only when the store's screen exists, which is not yet certain when
      // OpenStore() returns.
      player.Until([] { return GameStoreUI::Instance() != nullptr; });
      player.Wait(0.5);
      player.Pay("PackItem_720");
    },
    [](WonAndPaidTest& player) { return player.Settle(); },
    "720",
});

static const NoWayToStore storeItself({"economy/store"});
